import { useCallback, useEffect, useId } from 'react';
import { logError } from '../../../base/logError';
import type { MessageId } from '../../../i18n/MessageId';
import { isMemberLimitError, memberLimitNotification } from '../../data/members/memberLimitNotification';
import { isConnectionError, RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** Requests that fail together for lack of a connection share one toast. */
const OFFLINE_TOAST_ID = 'workspace-offline';

/**
 * Returns a function that reports a failed request in a toast. The toast replaces the component's previous one
 * and is removed when the component unmounts.
 */
export function useRequestErrorToast(): (error: unknown, fallback?: MessageId) => void {
  const toasts = useMiniToastNotifications();
  const ownId = useId();
  useEffect(
    () => () => {
      toasts.delete(ownId);
      toasts.delete(OFFLINE_TOAST_ID);
    },
    [toasts, ownId],
  );
  return useCallback(
    (error, fallback = '_.errors.unknown.please-try-again') => {
      const isOffline = isConnectionError(error);
      if (!isOffline) logError(error, 'useRequestErrorToast()');
      const toast = isMemberLimitError(error)
        ? memberLimitNotification(error)
        : errorNotification(<RequestErrorMessage error={error} fallback={fallback} />);
      toasts.set({ ...toast, id: isOffline ? OFFLINE_TOAST_ID : ownId });
    },
    [toasts, ownId],
  );
}
