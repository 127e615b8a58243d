/*
 * Shows instructions and a form for the Apple ID and the app-specific password, and starts the
 * connection with them. The outcome doesn't come back from the call but through the state of
 * thirdPartyCalendarsApi: a connected account closes the modal, and a new error is moved into the
 * form's own state. Closing the modal from outside first goes through the form's handle, which
 * belongs to DiscardConfirmation, so that a typed password isn't lost by accident.
 */
import { Apple, ExternalLink } from 'lucide-react';
import {
  type FormEvent,
  type ReactNode,
  type Ref,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { FormattedMessage } from '../../../../i18n/FormattedMessage';
import { useI18n } from '../../../../i18n/useI18n';
import { serviceUrls } from '../../../../model/config/serviceUrls';
import { APPLE_ID_URL } from '../../../../model/config/thirdPartyServices';
import { thirdPartyCalendarsApi } from '../../../data/calendar/accounts/thirdPartyCalendarsApi';
import { isHttpError } from '../../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../../data/rest/RequestErrorMessage';
import { ERROR_CALENDAR_ALREADY_CONNECTED } from '../../../data/rest/serviceErrorCodes';
import { ButtonBlock } from '../../../kit/buttons/ButtonBlock';
import { PasswordField } from '../../../kit/fields/PasswordField';
import { TextField } from '../../../kit/fields/TextField';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { BackdropCardModal } from '../../../kit/modals/BackdropCardModal';
import { CardModalContent } from '../../../kit/modals/CardModalContent';
import { CardModalContentHeader } from '../../../kit/modals/CardModalContentHeader';
import {
  type ClosableFormHandle,
  closeUnlessRefused,
  DiscardConfirmation,
} from '../../../kit/modals/DiscardConfirmation';
import './ConnectAppleCalendarModal.css';

/**
 * The ends of message ids, in the order in which the user follows them. The first list item isn't
 * among them because it needs a link.
 */
const STEPS = ['2fa', 'generatePassword', 'label', 'copy'] as const;

interface ConnectAppleCalendarModalProps {
  isVisible: boolean;
  onClose: () => void;
}

/** Connects an iCloud account with a password that the user has created for this application. */
export function ConnectAppleCalendarModal({ isVisible, onClose }: ConnectAppleCalendarModalProps) {
  // Filled by DiscardConfirmation deep inside the form. The modal consults it before closing,
  // since only the form knows whether a password has been typed.
  const form = useRef<ClosableFormHandle>(null);
  return (
    <BackdropCardModal isVisible={isVisible} onClose={() => closeUnlessRefused(form.current, onClose)}>
      <CardModalContent>
        <ConnectAppleCalendar ref={form} onClose={onClose} />
      </CardModalContent>
    </BackdropCardModal>
  );
}

interface ConnectAppleCalendarProps extends Pick<ConnectAppleCalendarModalProps, 'onClose'> {
  ref: Ref<ClosableFormHandle>;
}

function ConnectAppleCalendar({ ref, onClose }: ConnectAppleCalendarProps) {
  const { formatMessage } = useI18n();
  const { connectApple, connectingProvider, hasAppleConnected } = thirdPartyCalendarsApi.useProviders();
  // The state covers other providers too, so only a connection to Apple locks this form.
  const isConnecting = connectingProvider === 'apple';
  const [username, setUsername] = useState('');
  const [password, setPassword] = useState('');
  const [missing, setMissing] = useState({ username: false, password: false });
  const { errorData, dismiss } = thirdPartyCalendarsApi.useError();
  // The error that was already there when the form appeared or was last submitted. Without it, an
  // old failure would be shown as the result of this form.
  const [earlierError, setEarlierError] = useState(errorData);
  const [failure, setFailure] = useState<unknown>();
  const hasFailed = failure !== undefined;
  // The form shows the error itself. The toast, which stays until it is dismissed, would cover the button.
  useLayoutEffect(() => {
    // Waits for the end of the attempt, then takes over an error only if it differs from the one
    // noted before. Errors are compared by identity, so a new error object counts even if it says
    // the same.
    if (isConnecting || errorData === undefined || errorData === earlierError) return;
    setFailure(errorData);
    dismiss();
  }, [isConnecting, errorData, earlierError, dismiss]);
  // Success calls onClose directly and not through the form's handle. The password is still in its
  // field then, and would otherwise count as an unsaved change.
  const close = useStableCallback(onClose);
  useEffect(() => {
    if (hasAppleConnected) close();
  }, [hasAppleConnected, close]);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The form can be submitted in other ways than with its button, so a second attempt during a
    // running one is stopped here.
    if (isConnecting) return;
    // Marks both fields in one go. With an Apple ID but no password, only the password gets the
    // error mark, and no request is made.
    setMissing({ username: username === '', password: password === '' });
    setEarlierError(errorData);
    // Removes the previous message with each attempt, even one that stops at an empty field.
    setFailure(undefined);
    if (username && password) connectApple({ icloudAuth: { username, password } });
  };
  const renderLink = (text: ReactNode) => (
    <a href={APPLE_ID_URL} target="_blank" rel="noopener noreferrer">
      {text}
    </a>
  );

  return (
    <div className="ConnectAppleCalendarModal">
      <Apple aria-hidden />
      <CardModalContentHeader>
        <FormattedMessage id="ConnectAppleCalendarModal.title" />
      </CardModalContentHeader>
      <h3>
        <FormattedMessage id="ConnectAppleCalendarModal.listTitle" />
      </h3>
      <ol>
        <li>
          <FormattedMessage id="ConnectAppleCalendarModal.listItem.navigate" values={{ a: renderLink }} />
        </li>
        {STEPS.map((step) => (
          <li key={step}>
            <FormattedMessage id={`ConnectAppleCalendarModal.listItem.${step}`} />
          </li>
        ))}
      </ol>
      <form noValidate onSubmit={submit}>
        <TextField
          autoFocus
          privateInSessionReplay
          theme="login"
          name="apple_id"
          autoComplete="off"
          aria-label={formatMessage('ConnectAppleCalendarModal.placeholder.appleId')}
          placeholder={formatMessage('ConnectAppleCalendarModal.placeholder.appleId')}
          mode={missing.username ? 'error' : 'default'}
          value={username}
          disabled={isConnecting}
          onChange={(text) => {
            setUsername(text);
            // Clears the mark of this field alone, so the other one stays marked until it is
            // edited or the form is submitted again.
            setMissing({ ...missing, username: false });
          }}
        />
        <PasswordField
          theme="login"
          name="app_specific_password"
          autoComplete="off"
          placeholder="xxxx-xxxx-xxxx-xxxx"
          mode={missing.password ? 'error' : 'default'}
          value={password}
          disabled={isConnecting}
          // Whatever the service says, most often the password is wrong.
          isRejected={hasFailed}
          onChange={(text) => {
            // Typing doesn't reset the failure. The message and the rejected look of the field
            // stay until the next submit.
            setPassword(text);
            setMissing({ ...missing, password: false });
          }}
        />
        {hasFailed && (
          <p className="ConnectAppleCalendarModal__error" role="alert">
            <ConnectionFailure error={failure} />
          </p>
        )}
        <ButtonBlock submit theme="primary" isLoading={isConnecting}>
          <FormattedMessage id="_.buttons.continue" />
        </ButtonBlock>
      </form>
      <a
        className="ConnectAppleCalendarModal__help"
        href={`${serviceUrls.SETTINGS_WEB_ORIGIN_URL}/help/icloud-calendar`}
        target="_blank"
        rel="noopener noreferrer"
      >
        <FormattedMessage id="ConnectAppleCalendarModal.howItWorks" />
        <ExternalLink className="u-small-icon" aria-hidden />
      </a>
      {/* The provider shows the password only once. */}
      <DiscardConfirmation ref={ref} isModified={password !== ''} onClose={onClose} />
    </div>
  );
}

/** Says whether the password is wrong or the calendar server can't be reached, which only the service knows. */
function ConnectionFailure({ error }: { error: unknown }) {
  // With error code 0, the service's own message is shown as it is. If that message is missing,
  // empty or not a string, the error falls through to the texts below.
  const explanation = isHttpError(error) && error.errorCode === 0 ? error.payload?.message : undefined;
  if (typeof explanation === 'string' && explanation) return explanation;
  const isDuplicate = isHttpError(error) && error.errorCode === ERROR_CALENDAR_ALREADY_CONNECTED;
  // Picks the fallback text: an account that is already connected gets its own explanation, and
  // everything else, including errors that aren't HTTP errors, gets the general one.
  const reason = isDuplicate ? 'duplicateProvider' : 'addingProvider';
  return <RequestErrorMessage error={error} fallback={`_.calendarMachine.error.${reason}`} />;
}
