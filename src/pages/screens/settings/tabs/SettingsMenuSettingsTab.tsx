import {
  CalendarClock,
  CircleHelp,
  Info,
  Keyboard,
  Languages,
  Lightbulb,
  List,
  PanelLeft,
  User,
} from 'lucide-react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAuth } from '../../../auth/useAuth';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { CardMenuSectionTitle } from '../../../kit/menus/cardMenu/CardMenuSectionTitle';
import { openKeyboardShortcuts } from '../../../navigation/shortcuts/openKeyboardShortcuts';
import { useSettingsMenu } from '../SettingsMenuContext';
import { SettingsMenuUser } from '../SettingsMenuUser';

/** The user, and the ways to everything else. */
export function SettingsMenuSettingsTab() {
  const { userDetails } = useAuth();
  const { pushTab, closeMenu } = useSettingsMenu();
  if (!userDetails) return null;
  const { email } = userDetails;
  const name = userDetails.name || email;
  return (
    <>
      <SettingsMenuUser name={name} email={email} />

      <CardMenuSectionTitle>
        <FormattedMessage id="SettingsMenuSettingsTab.title.account" />
      </CardMenuSectionTitle>
      <CardMenuSectionItemGroup>
        <CardMenuSectionNavItem icon={<User aria-hidden />} onClick={() => pushTab('PROFILE')}>
          <FormattedMessage id="_.settingsMenu.profile" />
        </CardMenuSectionNavItem>
      </CardMenuSectionItemGroup>

      <CardMenuSectionTitle>
        <FormattedMessage id="SettingsMenuSettingsTab.title.preferences" />
      </CardMenuSectionTitle>
      <CardMenuSectionItemGroup>
        <CardMenuSectionNavItem icon={<Lightbulb aria-hidden />} onClick={() => pushTab('THEME')}>
          <FormattedMessage id="_.settingsMenu.theme" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem
          icon={<PanelLeft className="rtl-mirror-icon" aria-hidden />}
          onClick={() => pushTab('DEFAULT_VIEW')}
        >
          <FormattedMessage id="_.settingsMenu.defaultView" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem icon={<List aria-hidden />} onClick={() => pushTab('DEFAULT_LIST')}>
          <FormattedMessage id="_.settingsMenu.defaultList" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem icon={<CalendarClock aria-hidden />} onClick={() => pushTab('TIME_SETTINGS')}>
          <FormattedMessage id="_.settingsMenu.timeSettings" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem icon={<Languages aria-hidden />} onClick={() => pushTab('LANGUAGES')}>
          <FormattedMessage id="_.settingsMenu.language" />
        </CardMenuSectionNavItem>
      </CardMenuSectionItemGroup>

      <CardMenuSectionTitle>
        <FormattedMessage id="SettingsMenuSettingsTab.title.velmo" />
      </CardMenuSectionTitle>
      <CardMenuSectionItemGroup>
        <CardMenuSectionItem
          icon={<Keyboard aria-hidden />}
          onClick={() => {
            closeMenu();
            void openKeyboardShortcuts();
          }}
        >
          <FormattedMessage id="_.settingsMenu.shortcuts" />
        </CardMenuSectionItem>
        <CardMenuSectionNavItem icon={<CircleHelp aria-hidden />} onClick={() => pushTab('SUPPORT')}>
          <FormattedMessage id="_.settingsMenu.support" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem icon={<Info aria-hidden />} onClick={() => pushTab('ABOUT')}>
          <FormattedMessage id="_.settingsMenu.about" />
        </CardMenuSectionNavItem>
      </CardMenuSectionItemGroup>
    </>
  );
}
