/*
 * Provides a function that deletes an automation by its ID, with the auth token passed in by
 * useServiceRequest.
 */
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpDeleteBoardAutomation } from './automationRequests';

async function request(authToken: AuthToken, automationId: string) {
  return fetchSyncHttpDeleteBoardAutomation(authToken, { automationId });
}

export function useSyncDeleteAutomation() {
  return useServiceRequest(request);
}
