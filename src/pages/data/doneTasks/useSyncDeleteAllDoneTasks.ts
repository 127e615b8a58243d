import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDeleteAllDoneTasks } from './completedTaskRequests';

/** Returns a function that permanently deletes all archived tasks. */
export function useSyncDeleteAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpDeleteAllDoneTasks);
}
