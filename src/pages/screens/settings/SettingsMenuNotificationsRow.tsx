/*
 * Renders a settings row whose switch reads and writes the notification setting shared through the
 * notifications provider, and reports each change to analytics.
 */
import { Bell } from 'lucide-react';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { useAnalytics } from '../../analytics/AnalyticsProvider';
import { useNotificationsEnabled } from '../../data/notifications/NotificationsProvider';
import { CardMenuSectionItem } from '../../kit/menus/cardMenu/CardMenuSectionItem';
import { Switch } from '../../kit/toggles/Switch';

export function SettingsMenuNotificationsRow({
  title: titleId = '_.settingsMenu.desktopNotifications',
}: {
  title?: MessageId;
}) {
  // One string is both the row's visible text and the switch's label, so the two can't differ.
  const title = useI18n().formatMessage(titleId);
  const analytics = useAnalytics();
  const [isEnabled, setEnabled] = useNotificationsEnabled();
  const handleChange = (isOn: boolean) => {
    setEnabled(isOn);
    // Without an analytics object nothing is tracked, but the setting has already been changed.
    analytics?.track(isOn ? 'changed_reminder_notifications_to_on' : 'changed_reminder_notifications_to_off');
  };
  return (
    <CardMenuSectionItem
      isLabel
      icon={<Bell aria-hidden />}
      accessory={<Switch label={title} checked={isEnabled} onChange={handleChange} />}
    >
      {title}
    </CardMenuSectionItem>
  );
}
