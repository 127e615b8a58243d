import { fetchSyncHttpDoneTasks } from '../rest/completedTaskRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that reads a page of the archived tasks, newest first. */
export function useSyncFetchDoneTasks() {
  return useServiceRequest(fetchSyncHttpDoneTasks);
}
