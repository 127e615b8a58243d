import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreBoard } from './boardRequests';

async function request(authToken: AuthToken, boardId: string) {
  return fetchSyncHttpRestoreBoard({ authToken, boardId });
}

/** Gives a function that takes a board out of the archive. It comes with the next synchronisation. */
export function useSyncRestoreBoard() {
  return useServiceRequest(request);
}
