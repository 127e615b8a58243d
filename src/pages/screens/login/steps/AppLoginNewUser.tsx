/*
 * Renders the name and password fields of a new account from the `newUser` prop and sends each
 * edit back as a complete new object. The form calls `onJoin` without arguments once both minimum
 * lengths are met, so the caller joins with the values that it already holds. The first edit of
 * each field is also tracked as a funnel event. Errors arrive through `authStatus` and are hidden
 * while loading.
 */
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { ButtonRounded } from '../../../kit/buttons/ButtonRounded';
import { PasswordField } from '../../../kit/fields/PasswordField';
import { TextField } from '../../../kit/fields/TextField';
import { AppLoginError } from '../AppLoginError';
import { AppLoginForm } from '../AppLoginForm';
import { type AuthErrorMessages, getAuthErrorMessageId } from '../getAuthErrorMessageId';
import { useTrackOnce } from '../useTrackOnce';
import { AppLoginAcceptedEmail } from './AppLoginAcceptedEmail';

/**
 * Lengths are counted without trimming, so one space is enough for a name.
 */
const JOIN_NAME_MIN_LENGTH = 1;
/**
 * Shared by the field, its hint and `isDisabled`, which keeps the number that the user reads equal
 * to the one enforced: 5 characters keep the button disabled, 6 enable it.
 */
const JOIN_PASSWORD_MIN_LENGTH = 6;
const JOIN_PASSWORD_MAX_LENGTH = 1000;

/**
 * USER_ALREADY_EXIST belongs here although the email was checked before this step, because joining
 * can still report it.
 */
const ERRORS: AuthErrorMessages = {
  [AuthStatusCode.UNAUTHORIZED]: '_.auth.errors.incorrectEmailPassword',
  [AuthStatusCode.USER_ALREADY_EXIST]: 'AppSidebarUserChangeEmailModal.error.email_exists',
};

export interface NewUser {
  name: string;
  password: string;
}

interface AppLoginNewUserProps {
  email: string;
  newUser: NewUser;
  /**
   * Receives the whole object, so a change to one field must carry the current value of the other.
   */
  onNewUserChange: (newUser: NewUser) => void;
  authStatus: AuthStatusCode;
  isLoading: boolean;
  onJoin: () => void;
}

/** The registration step, for an email address that has no account yet. */
export function AppLoginNewUser({
  email,
  newUser,
  onNewUserChange,
  authStatus,
  isLoading,
  onJoin,
}: AppLoginNewUserProps) {
  const { formatMessage } = useI18n();
  const trackOnce = useTrackOnce();
  const { name, password } = newUser;
  // Used for both the button and the submit handler, so the two can't disagree about when joining
  // is allowed.
  const isDisabled = name.length < JOIN_NAME_MIN_LENGTH || password.length < JOIN_PASSWORD_MIN_LENGTH;

  return (
    <AppLoginForm
      className="AppLoginNewUser"
      onSubmit={() => !isDisabled && onJoin()}
      message={!isLoading && <AppLoginError id={getAuthErrorMessageId(authStatus, ERRORS)} />}
    >
      <AppLoginAcceptedEmail email={email} />
      <TextField
        autoFocus
        name="displayName"
        autoComplete="name"
        theme="login"
        minLength={JOIN_NAME_MIN_LENGTH}
        placeholder={formatMessage('AppLoginNewUser.displayName.placeholder')}
        value={name}
        onChange={(text) => {
          // Runs on each change, but `useTrackOnce` lets the event through only the first time
          // while this component is mounted.
          trackOnce('funnel_sign_up_started_typing_name');
          onNewUserChange({ name: text, password });
        }}
        privateInSessionReplay
      />
      <PasswordField
        name="password"
        autoComplete="new-password"
        theme="login"
        minLength={JOIN_PASSWORD_MIN_LENGTH}
        maxLength={JOIN_PASSWORD_MAX_LENGTH}
        placeholder={formatMessage('AppLoginNewUser.password.placeHolder')}
        hintText={formatMessage('AppLoginNewUser.password.minLength', { count: JOIN_PASSWORD_MIN_LENGTH })}
        value={password}
        onChange={(text) => {
          trackOnce('funnel_sign_up_started_typing_password');
          onNewUserChange({ name, password: text });
        }}
      />
      <ButtonRounded theme="login" submit disabled={isDisabled}>
        <FormattedMessage id="AppLoginNewUser.button.createAccount" />
      </ButtonRounded>
    </AppLoginForm>
  );
}
