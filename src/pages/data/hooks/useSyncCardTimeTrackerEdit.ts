import { fetchSyncHttpCardTimeTrackerEdit } from '../rest/timeTrackerRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that changes how long a booked time is. */
export function useSyncCardTimeTrackerEdit() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerEdit);
}
