import { FormattedMessage } from '../../../i18n/FormattedMessage';
import { ButtonInlineText } from '../../kit/buttons/ButtonInlineText';
import { usePasswordReset } from './usePasswordReset';
import './ResetPassword.css';

/** Shown below a password field, so that a user who has no password or forgot it can set a new one. */
export function ResetPassword() {
  const { send, isSending, confirmation, action, explanation, email } = usePasswordReset();
  return (
    <div className="ResetPassword">
      <p>
        <FormattedMessage id="AppSidebarUserChangeEmailModal.resetPasswordNote" />
      </p>
      {!confirmation && (
        <ButtonInlineText theme="action" disabled={isSending} onClick={send}>
          {action}
        </ButtonInlineText>
      )}
      <p role="status" data-private="lipsum">
        {confirmation ?? `${explanation} ${email}`}
      </p>
    </div>
  );
}
