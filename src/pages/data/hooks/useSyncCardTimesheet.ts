import { fetchSyncHttpCardTimesheet } from '../rest/timeTrackerRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that reads the times booked on a card. */
export function useSyncCardTimesheet() {
  return useServiceRequest(fetchSyncHttpCardTimesheet);
}
