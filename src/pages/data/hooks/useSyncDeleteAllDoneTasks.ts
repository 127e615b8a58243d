import { fetchSyncHttpDeleteAllDoneTasks } from '../rest/completedTaskRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that empties the archive of tasks for good. */
export function useSyncDeleteAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpDeleteAllDoneTasks);
}
