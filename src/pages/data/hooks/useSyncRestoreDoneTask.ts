import { fetchSyncHttpRestoreDoneTask } from '../rest/completedTaskRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that takes a task out of the archive. It comes back with the next synchronisation. */
export function useSyncRestoreDoneTask() {
  return useServiceRequest(fetchSyncHttpRestoreDoneTask);
}
