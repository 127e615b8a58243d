import { useEffect, useState } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { isMacStore } from '../../../model/PlatformConfig';
import { useAuth } from '../../auth/useAuth';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { NotificationBarOutlet } from '../../kit/toasts/NotificationBarOutlet';
import { useStartObjects } from '../start/StartObjectsContext';

/** Offers a downloaded update in the notification bar. A dismissed bar returns with the next update check. */
export function AppHeaderUpdatePrompt() {
  const { appUpdater } = useStartObjects();
  const { isNewUser } = useAuth();
  const [isOffered, setIsOffered] = useState(false);

  useEffect(() => {
    const offer = () => setIsOffered(appUpdater.shouldUpdate);
    offer();
    return appUpdater.onShouldUpdate(offer);
  }, [appUpdater]);

  // The Mac App Store installs updates itself.
  if (!isOffered || isNewUser || isMacStore()) return null;
  return (
    <NotificationBarOutlet isVisible onClose={() => setIsOffered(false)}>
      <FormattedMessage
        id="AppHeaderUpdatePromptLayout.text"
        values={{
          cta: (text) => (
            <ButtonInlineText theme="notification-bar" onClick={appUpdater.update}>
              {text}
            </ButtonInlineText>
          ),
        }}
      />
    </NotificationBarOutlet>
  );
}
