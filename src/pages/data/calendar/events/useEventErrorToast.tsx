import { isAbortError } from '../../../../base/isAbortError';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { briefErrorNotification } from '../../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../../kit/toasts/MiniToastNotificationsContext';
import { UserAbortError } from '../../integrations/zoomConnection';
import { RequestErrorMessage } from '../../rest/RequestErrorMessage';
import { getStatusCode } from '../accounts/CalendarRequestError';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';

/** Returns a function that shows why an event could not be written. */
export function useEventErrorToast() {
  const toasts = useMiniToastNotifications();
  return useStableCallback(
    (provider: CalendarProviderRecord['provider'] | undefined, error: unknown, isNew = false) => {
      // The user is on their way to connecting something, and the form is still open.
      if (error instanceof UserAbortError) return;
      // The user has discarded the change.
      if (isAbortError(error)) return;
      const isScopeMissing = provider === 'microsoft' && getStatusCode(error) === 403;
      const text = isNew ? '_.errors.unknown.please-try-again' : '_.calendar.error.updateEvent';
      const fallback = isScopeMissing ? '_.calendar.error.missingScopes' : text;
      const message = <RequestErrorMessage error={error} fallback={fallback} deletedText={fallback} />;
      toasts.set(briefErrorNotification(message));
    },
  );
}
