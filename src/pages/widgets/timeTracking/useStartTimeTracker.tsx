import { captureException } from '../../../model/utils/captureException';
import { isHttpError } from '../../data/rest/createHttpError';
import { RequestErrorMessage } from '../../data/rest/RequestErrorMessage';
import { ERROR_CONCURRENT_TIME_TRACKER } from '../../data/rest/serviceErrorCodes';
import { useServiceRequest } from '../../data/rest/useServiceRequest';
import { useSyncConnectivityContext } from '../../data/store/SyncConnectivityContext';
import { useSyncContext } from '../../data/store/SyncContext';
import {
  fetchSyncHttpCardTimeTrackerStart,
  type TimeTracker,
} from '../../data/timeTracking/timeTrackerRequests';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { openModal } from '../../kit/modals/openModal';
import { briefErrorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { useRequestTimeTrackerStop } from './useStopTimeTracker';

async function confirmStoppingOther(): Promise<boolean> {
  const { ConcurrentTimeTrackerModal } = await import('./ConcurrentTimeTrackerModal');
  return (await openModal(ConcurrentTimeTrackerModal)) === true;
}

/**
 * Returns a function that starts tracking the user's time on a card. If another card is being tracked, it asks
 * whether to stop that first. A failure shows a toast. Resolves to whether the tracker has been started.
 */
export function useStartTimeTracker(): (cardId: string) => Promise<boolean> {
  const { getRecords } = useSyncContext();
  const { forceSync } = useSyncConnectivityContext();
  const toasts = useMiniToastNotifications();
  const requestStart = useServiceRequest(fetchSyncHttpCardTimeTrackerStart);
  const requestStop = useRequestTimeTrackerStop();

  const startInstead = async (cardId: string) => {
    // The other tracker may have been started on another device. The sync ends while the user reads the question.
    forceSync();
    if (!(await confirmStoppingOther())) return false;
    const running = getRecords('user').list[0]?.activeTimeTracker as TimeTracker | null | undefined;
    if (running) await requestStop(running.cardId);
    await requestStart(cardId);
    forceSync();
    return true;
  };
  return useStableCallback(async (cardId: string) => {
    try {
      try {
        await requestStart(cardId);
        forceSync();
        return true;
      } catch (error) {
        const isConcurrent = isHttpError(error) && error.errorCode === ERROR_CONCURRENT_TIME_TRACKER;
        if (!isConcurrent) throw error;
        return await startInstead(cardId);
      }
    } catch (error) {
      captureException(error);
      toasts.set(briefErrorNotification(<RequestErrorMessage error={error} />));
      return false;
    }
  });
}
