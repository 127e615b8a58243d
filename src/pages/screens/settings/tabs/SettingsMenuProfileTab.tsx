/*
 * Shows the user's name and email with the actions on the account. Changing the email opens a
 * modal over this tab, while resetting the password and deleting the account push tabs of their
 * own. The three rows are disabled while an auth request is pending, so a second account action
 * can't be started from them meanwhile.
 */
import { KeyRound, LogOut, Pencil, UserX } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { PlatformInstaller } from '../../../../model/enums/PlatformInstaller';
import { usePlatform } from '../../../../model/usePlatform';
import { useAuth } from '../../../auth/useAuth';
import { BareButton } from '../../../kit/buttons/BareButton';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { AppSidebarUserChangeEmailModal } from '../AppSidebarUserChangeEmailModal';
import { useSettingsMenu } from '../SettingsMenuContext';
import { SettingsMenuUser } from '../SettingsMenuUser';
import { UserNameButton } from '../UserNameButton';

export function SettingsMenuProfileTab() {
  const { userDetails, isPending, logout } = useAuth();
  const { installer } = usePlatform();
  const { pushTab } = useSettingsMenu();
  const [isChangingEmail, setIsChangingEmail] = useState(false);
  // Goes to the modal as `fromRef`, so it has to stay on the button that opens the modal.
  const emailButton = useRef<HTMLButtonElement>(null);
  // There is nothing to show without a user, for instance after signing out. This return has to
  // stay below the hooks, because React needs the same hooks to run in the same order on each
  // render.
  if (!userDetails) return null;
  const { email } = userDetails;
  return (
    <>
      <SettingsMenuUser
        name={<UserNameButton />}
        email={
          <BareButton ref={emailButton} aria-haspopup="dialog" onClick={() => setIsChangingEmail(true)}>
            <span className="u-cut">{email}</span>
            <Pencil className="u-small-icon" aria-hidden />
          </BareButton>
        }
      />
      <CardMenuSectionItemGroup>
        <CardMenuSectionNavItem
          icon={<KeyRound aria-hidden />}
          disabled={isPending}
          onClick={() => pushTab('RESET_PASSWORD')}
        >
          <FormattedMessage id="_.settingsMenu.resetPassword" />
        </CardMenuSectionNavItem>
        <CardMenuSectionNavItem
          icon={<UserX aria-hidden />}
          disabled={isPending}
          onClick={() => pushTab('DELETE_ACCOUNT')}
        >
          <FormattedMessage id="_.settingsMenu.deleteAccount" />
        </CardMenuSectionNavItem>
        <CardMenuSectionItem
          icon={<LogOut className="rtl-mirror-icon" aria-hidden />}
          disabled={isPending}
          onClick={() => {
            // The Mac App Store build goes through a tab that asks first, because signing out
            // quits the application there. Other builds sign out at once.
            if (installer === PlatformInstaller.MAC_STORE) pushTab('PROFILE_SIGNOUT');
            else void logout();
          }}
        >
          <FormattedMessage id="SettingsMenuProfileTab.nav.signOut" />
        </CardMenuSectionItem>
      </CardMenuSectionItemGroup>
      <AppSidebarUserChangeEmailModal
        isVisible={isChangingEmail}
        fromRef={emailButton}
        email={email}
        onClose={() => setIsChangingEmail(false)}
      />
    </>
  );
}
