import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerEdit } from './timeTrackerRequests';

export function useSyncCardTimeTrackerEdit() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerEdit);
}
