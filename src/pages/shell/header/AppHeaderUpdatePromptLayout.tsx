/*
 * Puts the translated update text into the notification bar, with a button inside the sentence.
 * `AppHeaderUpdatePrompt` loads this module lazily and mounts the component only while an update
 * is offered; the handlers come from there, too.
 */
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { useAuth } from '../../auth/useAuth';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { NotificationBarOutlet } from '../../kit/toasts/NotificationBarOutlet';

interface AppHeaderUpdatePromptLayoutProps {
  onUpdateClick: () => void;
  onCloseClick: () => void;
}

/** A user who has just signed up doesn't see the bar. */
export function AppHeaderUpdatePromptLayout({
  onUpdateClick,
  onCloseClick,
}: AppHeaderUpdatePromptLayoutProps) {
  const { isNewUser } = useAuth();
  return (
    <NotificationBarOutlet isVisible={!isNewUser} onClose={onCloseClick}>
      <FormattedMessage
        id="AppHeaderUpdatePromptLayout.text"
        values={{
          // Receives the part of the message marked as `cta`, so each translation decides where in
          // the sentence the button stands and what it says.
          cta: (text) => (
            <ButtonInlineText theme="notification-bar" onClick={onUpdateClick}>
              {text}
            </ButtonInlineText>
          ),
        }}
      />
    </NotificationBarOutlet>
  );
}
