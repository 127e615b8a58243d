import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpUpdateBoardAutomation } from './automationRequests';

/** Gives a function that saves an automation of a board. */
export function useSyncUpdateAutomation() {
  return useServiceRequest(fetchSyncHttpUpdateBoardAutomation);
}
