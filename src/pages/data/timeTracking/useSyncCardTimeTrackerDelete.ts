import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerDelete } from './timeTrackerRequests';

export function useSyncCardTimeTrackerDelete() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerDelete);
}
