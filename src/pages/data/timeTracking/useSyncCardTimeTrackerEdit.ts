import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerEdit } from './timeTrackerRequests';

/** Gives a function that changes how long a booked time is. */
export function useSyncCardTimeTrackerEdit() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerEdit);
}
