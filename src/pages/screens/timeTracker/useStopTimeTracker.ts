/*
 * Wraps the stop request in a busy flag and error handling, so a component can use `stop` directly
 * as a click handler and `isStopping` as its loading state.
 */
import { useState } from 'react';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerStop } from '../../data/timeTracking/timeTrackerRequests';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';

/** `stop` calls `onStopped` if the service has stopped the card's tracker, and shows an error toast if not. */
export function useStopTimeTracker(cardId: string, onStopped: () => void) {
  const requestStop = useServiceRequest(fetchSyncHttpCardTimeTrackerStop);
  const toasts = useMiniToastNotifications();
  const [isStopping, setIsStopping] = useState(false);

  const stop = async () => {
    // Ignores further clicks once the component has rendered with the request under way.
    if (isStopping) return;
    setIsStopping(true);
    try {
      await requestStop(cardId);
      onStopped();
    } catch (error) {
      VelmoErrorReporter.captureException(error);
      toasts.set(errorNotification());
    } finally {
      // Runs after success and failure alike, so the user can try again after an error.
      setIsStopping(false);
    }
  };
  return { stop, isStopping };
}
