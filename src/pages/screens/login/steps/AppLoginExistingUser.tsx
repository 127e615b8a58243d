/*
 * Renders a controlled password form: the email and the password come in as props and typing goes
 * out through `onPasswordChange`, so nothing is stored here. Submitting calls `onLogin` without
 * arguments, which means the caller must already hold the typed password. The outcome comes back
 * as `authStatus`, which picks the message and the rejected look of the field, and both are held
 * back while `isLoading` is set.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { PasswordField } from '../../../kit/fields/PasswordField';
import { AppLoginError } from '../AppLoginError';
import { AppLoginForm } from '../AppLoginForm';
import { type AuthErrorMessages, getAuthErrorMessageId } from '../getAuthErrorMessageId';
import { AppLoginAcceptedEmail } from './AppLoginAcceptedEmail';

/**
 * Wording for this step, handed to `getAuthErrorMessageId` together with the current status. The
 * message for UNAUTHORIZED names neither the email nor the password alone as the wrong one.
 */
const ERRORS: AuthErrorMessages = {
  [AuthStatusCode.UNAUTHORIZED]: '_.auth.errors.incorrectEmailPassword',
  [AuthStatusCode.RATE_LIMIT]: '_.auth.errors.rate-limit',
};

interface AppLoginExistingUserProps {
  email: string;
  password: string;
  onPasswordChange: (password: string) => void;
  authStatus: AuthStatusCode;
  isLoading: boolean;
  onGoToForgotPassword: () => void;
  onLogin: () => void;
}

/** The password step for an existing account. */
export function AppLoginExistingUser({
  email,
  password,
  onPasswordChange,
  authStatus,
  isLoading,
  onGoToForgotPassword,
  onLogin,
}: AppLoginExistingUserProps) {
  const { formatMessage } = useI18n();
  // The submit handler repeats the check of the disabled button, so `onLogin` isn't called with an
  // empty password however the form is submitted.
  return (
    <AppLoginForm
      className="AppLoginExistingUser"
      onSubmit={() => password && onLogin()}
      message={!isLoading && <AppLoginError id={getAuthErrorMessageId(authStatus, ERRORS)} />}
    >
      <AppLoginAcceptedEmail email={email} isKnown />
      <PasswordField
        autoFocus
        name="password"
        autoComplete="current-password"
        theme="login"
        placeholder={formatMessage('AppLoginNewUser.password.placeHolder')}
        value={password}
        isRejected={!isLoading && authStatus === AuthStatusCode.UNAUTHORIZED}
        onChange={onPasswordChange}
      />
      <ButtonInlineText onClick={onGoToForgotPassword}>
        <FormattedMessage id="AppLoginExistingUser.button.forgotPassword" />
      </ButtonInlineText>
      <ButtonRounded theme="login" submit disabled={!password}>
        <FormattedMessage id="AppLoginExistingUser.button.signIn" />
      </ButtonRounded>
    </AppLoginForm>
  );
}
