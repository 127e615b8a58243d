import { useContext, useEffect } from 'react';
import { FormattedMessage } from '../../../i18n/FormattedMessage';
import type { MessageId } from '../../../i18n/MessageId';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { MiniToastNotificationsContext } from '../../kit/toasts/MiniToastNotificationsContext';
import { ToastIdContext } from '../../kit/toasts/ToastIdContext';
import { SyncConnectivityContext } from '../store/SyncConnectivityContext';
import { isDeletedError } from '../updates/saveMerged';
import { isHttpError } from './createHttpError';
import { ERROR_MAX_SHARED_BOARDS } from './serviceErrorCodes';

/** Whether a request failed without reaching the service. `fetch` reports that as a plain `TypeError`. */
export function isConnectionError(error: unknown): boolean {
  return (
    error instanceof NetworkOfflineError ||
    (error instanceof TypeError && /failed to fetch|fetch failed/i.test(error.message)) ||
    // A repeated request rejects with the last failure as its cause.
    (error instanceof Error && isConnectionError(error.cause))
  );
}

/** An admin may have taken a right away from the user while they were using it. Other refusals have a code. */
function isForbiddenError(error: unknown): boolean {
  return isHttpError(error) && error.status === 403 && error.errorCode === 0;
}

interface RequestErrorMessageProps {
  error: unknown;
  /** The text for errors that have no explanation of their own. */
  fallback?: MessageId | undefined;
  /** Shown if another member has deleted what the user was changing. */
  deletedText?: MessageId | undefined;
}

/** In a toast, which would wait until the user dismisses it, the message disappears as soon as it is no longer true. */
function OfflineMessage() {
  const toastId = useContext(ToastIdContext);
  const toasts = useContext(MiniToastNotificationsContext);
  const connectivity = useContext(SyncConnectivityContext);
  useEffect(() => {
    if (!toastId) return;
    // This outlives the component, because the toast may be stepping aside for another one when the user is back online.
    const release = connectivity?.onConnectivityChange(({ isOnline, isSyncing }) => {
      if (!isOnline || isSyncing) return;
      toasts?.delete(toastId);
      release?.();
    });
  }, [toastId, toasts, connectivity]);
  return <FormattedMessage id="_.errors.offline" />;
}

/** Explains why a request to the service failed, above all that the user is offline. */
export function RequestErrorMessage({
  error,
  fallback = '_.errors.unknown.please-try-again',
  deletedText = '_.errors.deleted',
}: RequestErrorMessageProps) {
  if (isConnectionError(error)) return <OfflineMessage />;
  if (isHttpError(error) && error.errorCode === ERROR_MAX_SHARED_BOARDS) {
    return <FormattedMessage id="_.sharing.errors.maxSharedBoards" />;
  }
  if (isForbiddenError(error)) return <FormattedMessage id="_.emailToBoard.notAllowed" />;
  if (isDeletedError(error)) return <FormattedMessage id={deletedText} />;
  return <FormattedMessage id={fallback} values={{ newLine: ' ' }} />;
}
