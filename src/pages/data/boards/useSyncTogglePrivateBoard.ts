/*
 * Sets a board's privacy on the service, then in the store. The caller passes the wanted state, so
 * repeating a call doesn't flip it back.
 */
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpTogglePrivateBoard } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';

async function toggle(access: ServiceAccess, board: BoardReference, isPrivate: boolean) {
  await fetchSyncHttpTogglePrivateBoard(access.authToken, board.id, isPrivate);
  changeBoard(access, board, () => ({ isPrivate }));
}

export function useSyncTogglePrivateBoard() {
  return useServiceOperation(toggle);
}
