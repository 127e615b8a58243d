/*
 * Shows the explanation and the email with a button that sends the reset request. Once
 * `usePasswordReset` returns a confirmation, that text replaces the explanation and the button
 * disappears.
 */
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { usePasswordReset } from '../usePasswordReset';

export function SettingsMenuResetPasswordTab() {
  const { send, isSending, confirmation, action, explanation, email } = usePasswordReset();
  return (
    <div className="SettingsMenu__text">
      <p role="status">
        {confirmation ?? (
          <>
            {explanation}
            <br />
            <b data-private="lipsum">{email}</b>
          </>
        )}
      </p>
      {!confirmation && (
        <ButtonBlock theme="primary" isLoading={isSending} onClick={send}>
          {action}
        </ButtonBlock>
      )}
    </div>
  );
}
