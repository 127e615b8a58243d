import { KeyRound, LogOut, Pencil, UserX } from 'lucide-react';
import { useRef, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { CATEGORY_NAME_MAX_LENGTH } from '../../../../model/config/limits';
import { PlatformInstaller } from '../../../../model/enums/PlatformInstaller';
import { usePlatform } from '../../../../model/usePlatform';
import { useAuth } from '../../../auth/useAuth';
import { useAuthUpdateUserDetails } from '../../../auth/useAuthUpdateUserDetails';
import { BareButton } from '../../../kit/buttons/BareButton';
import { CardMenuSectionItem } from '../../../kit/menus/cardMenu/CardMenuSectionItem';
import { CardMenuSectionItemGroup } from '../../../kit/menus/cardMenu/CardMenuSectionItemGroup';
import { CardMenuSectionNavItem } from '../../../kit/menus/cardMenu/CardMenuSectionNavItem';
import { TextFieldDialog } from '../../../kit/modals/TextFieldDialog';
import { LoadingSpinnerIcon } from '../../../kit/placeholders/LoadingSpinnerIcon';
import { AppSidebarUserChangeEmailModal } from '../AppSidebarUserChangeEmailModal';
import { useSettingsMenu } from '../SettingsMenuContext';
import { SettingsMenuUser } from '../SettingsMenuUser';

export function SettingsMenuProfileTab() {
  const { formatMessage } = useI18n();
  const { userDetails, isPending, logout } = useAuth();
  const { isRunning, updateUserDetails } = useAuthUpdateUserDetails();
  const { installer } = usePlatform();
  const { pushTab } = useSettingsMenu();
  const [dialog, setDialog] = useState<'name' | 'email' | null>(null);
  const nameButton = useRef<HTMLButtonElement>(null);
  const emailButton = useRef<HTMLButtonElement>(null);
  if (!userDetails) return null;
  const { name, email } = userDetails;
  const closeDialog = () => setDialog(null);
  const rename = (newName: string) => {
    closeDialog();
    if (newName !== name) updateUserDetails({ name: newName });
  };
  return (
    <>
      <SettingsMenuUser
        name={
          <BareButton
            ref={nameButton}
            aria-disabled={isRunning}
            aria-haspopup="dialog"
            onClick={() => !isRunning && setDialog('name')}
          >
            <span className="u-cut">{name || formatMessage('AppSidebarUserRenameContent.title')}</span>
            {isRunning ? <LoadingSpinnerIcon /> : <Pencil className="u-small-icon" aria-hidden />}
          </BareButton>
        }
        email={
          <BareButton ref={emailButton} aria-haspopup="dialog" onClick={() => setDialog('email')}>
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
            if (installer === PlatformInstaller.MAC_STORE) pushTab('PROFILE_SIGNOUT');
            else void logout();
          }}
        >
          <FormattedMessage id="SettingsMenuProfileTab.nav.signOut" />
        </CardMenuSectionItem>
      </CardMenuSectionItemGroup>
      <TextFieldDialog
        isVisible={dialog === 'name'}
        fromRef={nameButton}
        title={formatMessage('AppSidebarUserRenameContent.title')}
        label={formatMessage('AppSidebarUserRenameContent.title')}
        initialText={name}
        maxLength={CATEGORY_NAME_MAX_LENGTH}
        submitElement={formatMessage('_.buttons.save')}
        onSubmit={rename}
        onClose={closeDialog}
      />
      <AppSidebarUserChangeEmailModal
        isVisible={dialog === 'email'}
        fromRef={emailButton}
        email={email}
        onClose={closeDialog}
      />
    </>
  );
}
