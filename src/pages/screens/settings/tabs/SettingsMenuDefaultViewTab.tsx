import { useI18n } from '../../../../i18n/useI18n';
import { useDefaultView } from '../../../data/settings/userSettingsKeys';
import { SettingsMenuChoice } from '../SettingsMenuChoice';

const OPTIONS = [
  ['myday', '_.tasks.page-title.myday'],
  ['allmytasks', '_.tasks.allMyTasks'],
  ['next7days', '_.tasks.page-title.next-seven-days'],
  ['mycalendar', '_.tasks.page-title.my-calendar'],
  ['lastviewed', '_.lastViewed'],
] as const;

/** Selects the view that the window opens on. */
export function SettingsMenuDefaultViewTab() {
  const { formatMessage } = useI18n();
  const [stored, setDefaultView] = useDefaultView();
  return (
    <SettingsMenuChoice
      options={OPTIONS.map(([value, message]) => ({ value, label: formatMessage(message) }))}
      // Another client may have stored a view that doesn't exist here. The window then opens on My Day.
      value={OPTIONS.find(([value]) => value === stored)?.[0] ?? 'myday'}
      onChange={setDefaultView}
    />
  );
}
