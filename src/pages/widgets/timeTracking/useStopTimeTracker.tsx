import { useState } from 'react';
import { captureException } from '../../../model/utils/captureException';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerStop } from '../../data/timeTracking/timeTrackerRequests';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/**
 * `stop` calls `onStopped` if the service has stopped the card's tracker, and shows an error toast if not. The
 * caller must start a sync then, because the service announces the stop only to a window that has the focus.
 */
export function useStopTimeTracker(cardId: string, onStopped: () => void) {
  const requestStop = useServiceRequest(fetchSyncHttpCardTimeTrackerStop);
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
