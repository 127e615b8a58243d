import { fetchSyncHttpRestoreBoard } from '../rest/boardRequests';
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from './useServiceRequest';

async function request(authToken: AuthToken, boardId: string) {
  return fetchSyncHttpRestoreBoard({ authToken, boardId });
}

/** Gives a function that takes a board out of the archive. It comes with the next synchronisation. */
export function useSyncRestoreBoard() {
  return useServiceRequest(request);
}
