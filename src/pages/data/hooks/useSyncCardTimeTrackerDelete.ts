import { fetchSyncHttpCardTimeTrackerDelete } from '../rest/timeTrackerRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that takes a booked time off its card. */
export function useSyncCardTimeTrackerDelete() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerDelete);
}
