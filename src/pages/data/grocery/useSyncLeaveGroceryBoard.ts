import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveGroceryBoard } from './groceryBoardRequests';

/** The board stays in the store until the next sync. */
export function useSyncLeaveGroceryBoard() {
  return useServiceRequest(fetchSyncHttpLeaveGroceryBoard);
}
