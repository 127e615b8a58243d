import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimesheet } from './timeTrackerRequests';

/** Gives a function that reads the times booked on a card. */
export function useSyncCardTimesheet() {
  return useServiceRequest(fetchSyncHttpCardTimesheet);
}
