import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDoneTasks } from './completedTaskRequests';

/** Returns a function that fetches one page of archived tasks, newest first. */
export function useSyncFetchDoneTasks() {
  return useServiceRequest(fetchSyncHttpDoneTasks);
}
