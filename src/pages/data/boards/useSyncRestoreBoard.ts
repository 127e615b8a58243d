import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreBoard } from './boardRequests';

async function request(authToken: AuthToken, boardId: string) {
  return fetchSyncHttpRestoreBoard({ authToken, boardId });
}

/** The restored board appears in the store after the next sync. */
export function useSyncRestoreBoard() {
  return useServiceRequest(request);
}
