import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDoneTasks } from './completedTaskRequests';

/** Gives a function that reads a page of the archived tasks, newest first. */
export function useSyncFetchDoneTasks() {
  return useServiceRequest(fetchSyncHttpDoneTasks);
}
