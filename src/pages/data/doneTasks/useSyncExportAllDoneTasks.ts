import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpExportAllDoneTasks } from './completedTaskRequests';

/** Gives a function that has the archived tasks mailed to the user. */
export function useSyncExportAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpExportAllDoneTasks);
}
