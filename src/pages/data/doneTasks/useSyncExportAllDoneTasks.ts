import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpExportAllDoneTasks } from './completedTaskRequests';

/** Returns a function that makes the service e-mail the archived tasks to the user. */
export function useSyncExportAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpExportAllDoneTasks);
}
