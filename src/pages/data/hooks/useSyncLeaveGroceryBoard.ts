import { fetchSyncHttpLeaveGroceryBoard } from '../rest/groceryBoardRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that takes the user off a grocery board. It leaves with the next synchronisation. */
export function useSyncLeaveGroceryBoard() {
  return useServiceRequest(fetchSyncHttpLeaveGroceryBoard);
}
