import { useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { isHttpError } from '../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerStop } from '../../data/timeTracking/timeTrackerRequests';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** Returns a function that stops the tracker of a card, and also resolves if it doesn't run any more. */
export function useRequestTimeTrackerStop(): (cardId: string) => Promise<void> {
  const requestStop = useServiceRequest(fetchSyncHttpCardTimeTrackerStop);
  return async (cardId) => {
    try {
      await requestStop(cardId);
    } catch (error) {
      // It has already been stopped, here or on another device.
      if (!isHttpError(error) || error.status !== 404) throw error;
    }
  };
}

/**
 * `stop` calls `onStopped` if the card's tracker doesn't run any more, and shows an error toast if it does. The
 * caller must start a sync then, because the service announces the stop only to a window that has the focus.
 */
export function useStopTimeTracker(cardId: string, onStopped: () => void) {
  const requestStop = useRequestTimeTrackerStop();
  const toasts = useMiniToastNotifications();
  const [isStopping, setIsStopping] = useState(false);

  const stop = async () => {
    if (isStopping) return;
    setIsStopping(true);
    try {
      await requestStop(cardId);
      onStopped();
    } catch (error) {
      captureException(error);
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
    } finally {
      setIsStopping(false);
    }
  };
  return { stop, isStopping };
}
