/*
 * Keeps its own copy of the email address and sends it through `useAuthForgotPassword`, whose
 * status then decides what is shown. While it is LOADING, the field is read-only, messages are
 * hidden and the loading control is visible. SUCCESS shows the confirmation and removes the
 * button, and NETWORK_ERROR shows an error with the button still there for another attempt.
 */
import { useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthForgotPasswordStatus, useAuthForgotPassword } from '../../../auth/useAuthForgotPassword';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { EmailField } from '../../../kit/fields/EmailField';
import { isValidEmail } from '../../../kit/fields/isValidEmail';
import { AppLoginError } from '../AppLoginError';
import { AppLoginForm } from '../AppLoginForm';
import { AppLoginLoadingControl } from '../AppLoginLoadingControl';
import './AppLoginForgotPassword.css';

/** Requests a password reset email. */
export function AppLoginForgotPassword({ defaultEmail }: { defaultEmail: string }) {
  const { formatMessage } = useI18n();
  const { forgotPassword, forgotPasswordStatus: status } = useAuthForgotPassword();
  // `defaultEmail` only seeds the state on the first render. Edits made here stay here, so the
  // address that the caller holds is unchanged when the user goes back.
  const [email, setEmail] = useState(defaultEmail);
  const isLoading = status === AuthForgotPasswordStatus.LOADING;
  const isSent = status === AuthForgotPasswordStatus.SUCCESS;
  const isValid = isValidEmail(email);

  // The button is disabled for an invalid address but not during loading, so the `isLoading` check
  // in `onSubmit` is what keeps a second submit from starting another request.
  return (
    <>
      <AppLoginForm
        className="AppLoginForgotPassword"
        onSubmit={() => isValid && !isLoading && forgotPassword(email)}
        message={
          !isLoading && (
            <>
              {isSent && (
                <p className="AppLoginForgotPassword__status--success" role="status">
                  <FormattedMessage id="AppLoginForgotPassword.email-sent" values={{ newLine: <br /> }} />
                </p>
              )}
              {status === AuthForgotPasswordStatus.NETWORK_ERROR && (
                <AppLoginError id="_.auth.errors.networkUnavailable" />
              )}
            </>
          )
        }
      >
        <EmailField
          autoFocus
          name="email"
          autoComplete="username"
          theme="login"
          aria-label={formatMessage('_.customFields.field.EMAIL.title')}
          placeholder="name@example.com"
          value={email}
          readOnly={isLoading}
          onChange={setEmail}
          privateInSessionReplay
        />
        {!isSent && (
          <ButtonRounded theme="login" submit disabled={!isValid}>
            <FormattedMessage id="AppLoginForgotPassword.button.recover" />
          </ButtonRounded>
        )}
      </AppLoginForm>
      <AppLoginLoadingControl hidden={!isLoading} />
    </>
  );
}
