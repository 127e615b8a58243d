import { fetchSyncHttpCardTimeTrackerAdd } from '../rest/timeTrackerRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that books time on a card. */
export function useSyncCardTimeTrackerAdd() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerAdd);
}
