import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAuthService } from '../../../auth/useAuthService';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';

/** In milliseconds. Gives the user time to read that the application is about to quit. */
const QUIT_DELAY = 1000;

/** In the Mac App Store build, signing out quits the application, so this tab asks for confirmation. */
export function SettingsMenuProfileSignOutTab() {
  const auth = useAuthService();
  const [isSigningOut, setIsSigningOut] = useState(false);
  const signOut = () => {
    setIsSigningOut(true);
    setTimeout(() => auth.logout(), QUIT_DELAY);
  };
  return (
    <div className="SettingsMenu__text">
      <p>
        <FormattedMessage id="SettingsMenuProfileSignOutTab.text" />
      </p>
      <ButtonBlock theme="primary" isLoading={isSigningOut} onClick={signOut}>
        <FormattedMessage id="SettingsMenuProfileSignOutTab.signOutAndClose" />
      </ButtonBlock>
    </div>
  );
}
