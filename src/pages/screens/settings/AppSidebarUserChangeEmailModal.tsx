/*
 * Shows a dialog that takes a new email address and the current password and sends both to the
 * server. The modal handles visibility and focus, while the form inside it holds the input, the
 * loading state and the error. A submission first checks that the input is complete, then sends
 * it, and finally either reloads the page or shows a message and selects the field to correct. The
 * password field displays every error, also one about the address.
 */
import { type FormEvent, type RefObject, useRef, useState } from 'react';
import { logError } from '../../../base/logError';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { useI18n } from '../../../i18n/useI18n';
import { useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO } from '../../auth/useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO';
import { fetchSyncHttpUpdateUserEmail } from '../../data/account/accountRequests';
import { ConfirmDialogButton } from '../../kit/buttons/ConfirmDialogButton';
import { EmailField } from '../../kit/fields/EmailField';
import { isValidEmail } from '../../kit/fields/isValidEmail';
import { PasswordField } from '../../kit/fields/PasswordField';
import { BackdropCardModal } from '../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../kit/modals/CardModalContentHeader';
import { ResetPassword } from './ResetPassword';
import './AppSidebarUserChangeEmailModal.css';

/**
 * Used both as a key of the messages and to decide which field is selected after a failure.
 */
const WRONG_PASSWORD = 401;
/**
 * Keyed by HTTP status. `submit` also takes a status listed here as a sign that the input was at
 * fault. Another one, such as 500, gets the general message and selects no field.
 */
const ERRORS: Readonly<Record<number, MessageId>> = {
  400: 'AppSidebarUserChangeEmailModal.error.invalid_email',
  [WRONG_PASSWORD]: 'AppSidebarUserChangeEmailModal.error.invalid_password',
  409: 'AppSidebarUserChangeEmailModal.error.email_exists',
};

interface AppSidebarUserChangeEmailModalProps {
  isVisible: boolean;
  /** The element that opens the dialog and gets the focus back. */
  fromRef: RefObject<Element | null>;
  /** The account's current email address. */
  email: string;
  onClose: () => void;
}

/** Changes the account's email address after the user confirms the password. */
export function AppSidebarUserChangeEmailModal({
  isVisible,
  fromRef,
  email,
  onClose,
}: AppSidebarUserChangeEmailModalProps) {
  return (
    <BackdropCardModal isVisible={isVisible} fromRef={fromRef} onClose={onClose}>
      <CardModalContent>
        <ChangeEmailForm email={email} />
      </CardModalContent>
    </BackdropCardModal>
  );
}

function ChangeEmailForm({ email }: { email: string }) {
  const { formatMessage } = useI18n();
  const getToken = useAuthTokenGetter_PLEASE_DONT_USE_UNLESS_YOU_REALLY_HAVE_TO();
  const [newEmail, setNewEmail] = useState('');
  const [password, setPassword] = useState('');
  const [isLoading, setIsLoading] = useState(false);
  const [error, setError] = useState<MessageId | null>(null);
  // Gives `submit` access to the inputs by name, so the names it looks up have to equal the `name`
  // props of the two fields.
  const form = useRef<HTMLFormElement>(null);
  // A password of a single character counts as incomplete.
  const isComplete = password.length > 1 && isValidEmail(newEmail);

  const submit = async (event: FormEvent) => {
    // Comes before the check, so that an incomplete form doesn't trigger the browser's own
    // submission either, which would load a page and lose the input.
    event.preventDefault();
    // While a request is pending, pressing Enter again must not send a second one.
    if (!isComplete || isLoading) return;
    setIsLoading(true);
    setError(null);
    try {
      const body = { email, new_email: newEmail, password };
      const { ok, status } = await fetchSyncHttpUpdateUserEmail(getToken(), body);
      // The change invalidates the session. Reloading detects that and shows the sign-in screen.
      if (ok) return location.reload();
      setError(ERRORS[status] ?? 'AppSidebarUserChangeEmailModal.error');
      // A 401 leads to the password, a 400 or 409 to the new address. `namedItem` can also return
      // null or a list of nodes, hence the `instanceof` check before `select`.
      const wrong = form.current?.elements.namedItem(status === WRONG_PASSWORD ? 'password' : 'newEmail');
      if (status in ERRORS && wrong instanceof HTMLInputElement) wrong.select();
    } catch (failure) {
      // A request that rejects has no status to look up, so the general message is shown.
      logError(failure, 'AppSidebarUserChangeEmailModal - submit()');
      setError('AppSidebarUserChangeEmailModal.error');
    }
    // Not reached after a success, so the button keeps its loading state until the page has
    // reloaded.
    setIsLoading(false);
  };

  const emailLabel = formatMessage('AppSidebarUserChangeEmailModal.placeholder.newEmail');
  return (
    <>
      <CardModalContentHeader>
        <FormattedMessage id="AppSidebarUserChangeEmailModal.title" />
      </CardModalContentHeader>
      <form ref={form} className="AppSidebarUserChangeEmailModal" noValidate onSubmit={submit}>
        <p>
          <FormattedMessage id="AppSidebarUserChangeEmailModal.note" />
        </p>
        <EmailField
          autoFocus
          name="newEmail"
          autoComplete="off"
          value={newEmail}
          placeholder={emailLabel}
          aria-label={emailLabel}
          privateInSessionReplay
          onChange={setNewEmail}
        />
        <PasswordField
          name="password"
          autoComplete="current-password"
          value={password}
          placeholder={formatMessage('AppSidebarUserChangeEmailModal.placeholder.password')}
          mode={error ? 'error' : 'default'}
          errorText={error && <FormattedMessage id={error} />}
          onChange={setPassword}
        />
        <ConfirmDialogButton type="submit" theme="primary" disabled={!isComplete} loading={isLoading}>
          <FormattedMessage id="_.buttons.continue" />
        </ConfirmDialogButton>
        <ResetPassword />
      </form>
    </>
  );
}
