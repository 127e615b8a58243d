import { fetchSyncHttpExportAllDoneTasks } from '../rest/completedTaskRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that has the archived tasks mailed to the user. */
export function useSyncExportAllDoneTasks() {
  return useServiceRequest(fetchSyncHttpExportAllDoneTasks);
}
