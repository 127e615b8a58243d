/*
 * Archives a board on the service first and changes its status in the store afterwards, so a
 * rejected request leaves the stored status alone. `getId` tells the exit wrapper which board a
 * call concerns.
 */
import { BoardStatus } from '../../../model/enums/BoardStatus';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpArchiveBoard } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';
import { useOwnExit } from './ownExits';

async function archive(access: ServiceAccess, board: BoardReference) {
  await fetchSyncHttpArchiveBoard(access.authToken, board.id);
  changeBoard(access, board, () => ({ status: BoardStatus.ARCHIVED }));
  return board;
}

const getId = ({ id }: BoardReference) => id;

/** Returns a function that archives a board for all of its members. */
export function useSyncArchiveBoard() {
  return useOwnExit(useServiceOperation(archive), getId);
}
