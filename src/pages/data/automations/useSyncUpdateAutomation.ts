import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpUpdateBoardAutomation } from './automationRequests';

export function useSyncUpdateAutomation() {
  return useServiceRequest(fetchSyncHttpUpdateBoardAutomation);
}
