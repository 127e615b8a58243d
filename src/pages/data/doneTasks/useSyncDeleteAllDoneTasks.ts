import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDeleteAllDoneTasks } from './completedTaskRequests';

/** Gives a function that empties the archive of tasks for good. */
export function useSyncDeleteAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpDeleteAllDoneTasks);
}
