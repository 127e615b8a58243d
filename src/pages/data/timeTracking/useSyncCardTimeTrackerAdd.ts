import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpCardTimeTrackerAdd } from './timeTrackerRequests';

export function useSyncCardTimeTrackerAdd() {
  return useServiceRequest(fetchSyncHttpCardTimeTrackerAdd);
}
