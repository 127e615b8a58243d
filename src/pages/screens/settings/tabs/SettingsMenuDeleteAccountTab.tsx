/*
 * Renders a form that asks for the password and passes it, with the signed-in user's email, to
 * `deleteUser`. The outcome comes back through the status of `useAuth`, which drives the message,
 * the rejected state of the field and the label of the button. A user who doesn't know the
 * password can switch to the reset tab from here.
 */
import { type FormEvent, useState } from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import type { MessageId } from '../../../../i18n/MessageId';
import { AuthStatusCode } from '../../../../model/enums/AuthStatusCode';
import { useAuth } from '../../../auth/useAuth';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { ButtonInlineText } from '../../../kit/buttons/ButtonInlineText';
import { PasswordField } from '../../../kit/fields/PasswordField';
import { useSettingsMenu } from '../SettingsMenuContext';

/**
 * Partial on purpose: a status that has no entry falls through to the general message in
 * `getErrorFromStatus`.
 */
const ERRORS: Partial<Record<AuthStatusCode, MessageId>> = {
  [AuthStatusCode.NETWORK_UNAVAILABLE]: '_.auth.errors.networkUnavailable',
  [AuthStatusCode.UNAUTHORIZED]: '_.auth.errors.incorrectPassword',
  [AuthStatusCode.LAST_SPACE_ADMIN_REMOVAL]: 'SettingsMenuDeleteAccountTab.message.error-sole-space-admin',
  [AuthStatusCode.LAST_BOARD_ADMIN_REMOVAL]: 'SettingsMenuDeleteAccountTab.message.error-sole-board-admin',
  [AuthStatusCode.LAST_GROCERY_BOARD_MEMBER_REMOVAL]:
    'SettingsMenuDeleteAccountTab.message.error-sole-grocery-board-admin',
};

/**
 * Returns a message for any status, so call it only once the status is known to be an error. For
 * example, `UNAUTHORIZED` gives the incorrect password text, while an unlisted status gives the
 * general deletion error.
 */
export function getErrorFromStatus(status: AuthStatusCode): MessageId {
  return ERRORS[status] ?? 'SettingsMenuDeleteAccountTab.message.error';
}

/** Deletes the account after the user confirms the password, which also signs the user out. */
export function SettingsMenuDeleteAccountTab() {
  const { userEmail, status, isStatusError, isPending, deleteUser } = useAuth();
  const { replaceTab } = useSettingsMenu();
  const [password, setPassword] = useState('');
  const submit = (event: FormEvent) => {
    // Without this, the browser would submit the form itself and load a new page.
    event.preventDefault();
    // The field stays focusable during a request, so Enter can submit the form again. The
    // `isPending` check drops that second submit.
    if (password && !isPending) void deleteUser(userEmail, password);
  };
  return (
    <form className="SettingsMenu__text" onSubmit={submit}>
      {isStatusError ? (
        <p role="alert">
          <FormattedMessage id={getErrorFromStatus(status)} values={{ newLine: ' ' }} />
        </p>
      ) : (
        <p>
          <FormattedMessage id="SettingsMenuDeleteAccountTab.message.none" />
        </p>
      )}
      <PasswordField
        placeholder="Password"
        autoComplete="current-password"
        value={password}
        // A disabled field would lose the focus, which the user needs to correct the password.
        readOnly={isPending}
        isRejected={!isPending && status === AuthStatusCode.UNAUTHORIZED}
        onChange={setPassword}
      />
      <p>
        <FormattedMessage id="SettingsMenuDeleteAccountTab.message.non-email-account" />{' '}
        <ButtonInlineText theme="action" onClick={() => replaceTab('RESET_PASSWORD')}>
          <FormattedMessage id="SettingsMenuDeleteAccountTab.message.forgot-password" />
        </ButtonInlineText>
      </p>
      <ButtonBlock submit theme="danger" disabled={!password} isLoading={isPending}>
        <FormattedMessage
          id={isStatusError ? '_.buttons.tryAgain' : 'SettingsMenuDeleteAccountTab.button.none'}
        />
      </ButtonBlock>
    </form>
  );
}
