/*
 * Renders one switch bound to the stored voice setting. The same title names the switch and labels
 * the row.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { useAnalytics } from '../../../analytics/AnalyticsProvider';
import { useVoiceEnabled } from '../../../data/settings/userSettingsKeys';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { Switch } from '../../../kit/toggles/Switch';

/** Shows or hides the button that opens voice mode. */
export function SettingsMenuVoiceSettingsTab() {
  const title = useI18n().formatMessage('_.ai-voice-mode.title');
  const analytics = useAnalytics();
  const [isEnabled, setEnabled] = useVoiceEnabled();
  // Stores the new state and then reports it. The event uses the argument, because `isEnabled`
  // still holds the value from before the click: switching on reports `on`.
  const change = (isOn: boolean) => {
    setEnabled(isOn);
    analytics?.track('voice_settings', { extra_str1: isOn ? 'on' : 'off' });
  };
  return (
    <CardMenuSectionItemGroup>
      <CardMenuSectionItem isLabel accessory={<Switch label={title} checked={isEnabled} onChange={change} />}>
        {title}
      </CardMenuSectionItem>
    </CardMenuSectionItemGroup>
  );
}
