import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveBoard } from './boardRequests';

async function request(authToken: AuthToken, board: { readonly id: string }) {
  return fetchSyncHttpLeaveBoard(authToken, board.id);
}

/** The board stays in the store until the next sync. */
export function useSyncLeaveBoard() {
  return useServiceRequest(request);
}
