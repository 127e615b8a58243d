import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveBoard } from './boardRequests';

async function request(authToken: AuthToken, board: { readonly id: string }) {
  return fetchSyncHttpLeaveBoard(authToken, board.id);
}

/** Gives a function that takes the user off a board. It leaves with the next synchronisation. */
export function useSyncLeaveBoard() {
  return useServiceRequest(request);
}
