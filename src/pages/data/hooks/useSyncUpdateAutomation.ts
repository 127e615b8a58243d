import { fetchSyncHttpUpdateBoardAutomation } from '../rest/automationRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that saves an automation of a board. */
export function useSyncUpdateAutomation() {
  return useServiceRequest(fetchSyncHttpUpdateBoardAutomation);
}
