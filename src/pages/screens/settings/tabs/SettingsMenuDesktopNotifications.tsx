/*
 * Shows the notification switch above a drawn sample of a notification. The sample is decoration
 * and is hidden from assistive technology, so the switch is the only part that a screen reader
 * meets. The switch row brings its own state; this component passes it just a title.
 */
import { useI18n } from '../../../../i18n/useI18n';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { SettingsMenuNotificationsRow } from '../SettingsMenuNotificationsRow';
import './SettingsMenuDesktopNotifications.css';

/** The tab that a notification's link opens. The main tab has the same switch. */
export function SettingsMenuDesktopNotifications() {
  const { formatMessage } = useI18n();
  return (
    <>
      <CardMenuSectionItemGroup>
        <SettingsMenuNotificationsRow title="SettingsMenuDesktopNotifications.tooltip.toggle" />
      </CardMenuSectionItemGroup>
      <div className="SettingsMenuDesktopNotifications__screen" aria-hidden>
        <div className="SettingsMenuDesktopNotifications__banner">
          <i />
          <div>
            <b>Velmo</b>
            <span>{formatMessage('SettingsMenuDesktopNotifications.example')}</span>
          </div>
        </div>
      </div>
    </>
  );
}
