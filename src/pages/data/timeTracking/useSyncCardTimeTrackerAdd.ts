import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerAdd } from './timeTrackerRequests';

/** Gives a function that books time on a card. */
export function useSyncCardTimeTrackerAdd() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerAdd);
}
