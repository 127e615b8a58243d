/*
 * Sends the request to leave a board, wrapped so that the exit is tied to the board's ID, which
 * `getId` reads from the same argument that the request receives.
 */
import type { AuthToken } from '../rest/makeRequest';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveBoard } from './boardRequests';
import { useOwnExit } from './ownExits';

interface Board {
  readonly id: string;
}

async function request(authToken: AuthToken, board: Board) {
  return fetchSyncHttpLeaveBoard(authToken, board.id);
}

const getId = ({ id }: Board) => id;

/** The board stays in the store until the next sync. */
export function useSyncLeaveBoard() {
  return useOwnExit(useServiceRequest(request), getId);
}
