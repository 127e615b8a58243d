import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerDelete } from './timeTrackerRequests';

/** Gives a function that takes a booked time off its card. */
export function useSyncCardTimeTrackerDelete() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerDelete);
}
