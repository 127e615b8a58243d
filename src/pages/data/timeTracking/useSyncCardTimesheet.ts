import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimesheet } from './timeTrackerRequests';

export function useSyncCardTimesheet() {
  return useServiceRequest(fetchSyncHttpCardTimesheet);
}
