import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useAuthService } from '../../../auth/useAuthService';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';

/** Long enough to read what happens next. */
const QUIT_DELAY = 1000;

/** In the store's edition signing out ends the application, so it asks first. */
export function SettingsMenuProfileSignOutTab() {
  const auth = useAuthService();
  const [isLeaving, setIsLeaving] = useState(false);
  const leave = () => {
    setIsLeaving(true);
    setTimeout(() => auth.logout(), QUIT_DELAY);
  };
  return (
    <div className="SettingsMenu__text">
      <p>
        <FormattedMessage id="SettingsMenuProfileSignOutTab.text" />
      </p>
      <ButtonBlock theme="primary" isLoading={isLeaving} onClick={leave}>
        <FormattedMessage id="SettingsMenuProfileSignOutTab.signOutAndClose" />
      </ButtonBlock>
    </div>
  );
}
