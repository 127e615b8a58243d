/*
 * Archives a board on the service and then mirrors the new status in the local store, so a failed
 * request leaves the local record as it was.
 */
import { BoardStatus } from '../../../model/enums/BoardStatus';
import type { GroceryBoardRecord } from '../../../model/records/GroceryBoardRecord';
import { useOwnExit } from '../boards/ownExits';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpArchiveGroceryBoard } from './groceryBoardRequests';
import { updateGroceryBoard } from './groceryUpdates';

type Board = Pick<GroceryBoardRecord, 'id'>;

async function archive({ authToken, read, update }: ServiceAccess, board: Board) {
  await fetchSyncHttpArchiveGroceryBoard(authToken, board.id);
  // The store is read after the request, because records and the counter may have changed while it
  // was pending.
  const { groceryBoard, clientSyncCounter } = read();
  const model = groceryBoard.get(board.id);
  const value = BoardStatus.ARCHIVED;
  // A board that is no longer in the store needs no local update.
  if (model)
    update({ groceryBoard: [updateGroceryBoard({ model, key: 'status', value, clientSyncCounter })] });
  return board;
}

const getId = ({ id }: Board) => id;

/** Returns a function that archives a grocery board for all of its members. */
export function useSyncArchiveGroceryBoard() {
  return useOwnExit(useServiceOperation(archive), getId);
}
