import { useOwnExit } from '../boards/ownExits';
import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveGroceryBoard } from './groceryBoardRequests';

const getId = (boardId: string) => boardId;

/** The board stays in the store until the next sync. */
export function useSyncLeaveGroceryBoard() {
  return useOwnExit(useServiceRequest(fetchSyncHttpLeaveGroceryBoard), getId);
}
