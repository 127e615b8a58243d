import { useI18n } from '../../../../i18n/useI18n';
import { useAuthUpdateUserSettings } from '../../../auth/useAuthUpdateUserSettings';
import { useAuthUserSettingsSelector } from '../../../auth/useAuthUserSettingsSelector';
import { SettingsMenuChoice } from '../SettingsMenuChoice';

const NAMES = ['defaultView'] as const;
const OPTIONS = [
  ['allmytasks', '_.tasks.allMyTasks'],
  ['next7days', '_.tasks.page-title.next-seven-days'],
  ['lastviewed', '_.lastViewed'],
] as const;

/** The view that the window opens with. */
export function SettingsMenuDefaultViewTab() {
  const { formatMessage } = useI18n();
  const { updateUserSettings } = useAuthUpdateUserSettings();
  const stored = useAuthUserSettingsSelector(NAMES)?.defaultView ?? 'lastviewed';
  return (
    <SettingsMenuChoice
      options={OPTIONS.map(([value, message]) => ({ value, label: formatMessage(message) }))}
      // A view that was chosen in another application, and isn't here, opens all tasks.
      value={OPTIONS.find(([value]) => value === stored)?.[0] ?? 'allmytasks'}
      onChange={(defaultView) => updateUserSettings({ defaultView })}
    />
  );
}
