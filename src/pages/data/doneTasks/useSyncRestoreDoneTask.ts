import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreDoneTask } from './completedTaskRequests';

/** The restored task appears in the store after the next sync. */
export function useSyncRestoreDoneTask() {
  return useServiceRequest(fetchSyncHttpRestoreDoneTask);
}
