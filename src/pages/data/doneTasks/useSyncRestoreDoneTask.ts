import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreDoneTask } from './completedTaskRequests';

/** Gives a function that takes a task out of the archive. It comes back with the next synchronisation. */
export function useSyncRestoreDoneTask() {
  return useServiceRequest(fetchSyncHttpRestoreDoneTask);
}
