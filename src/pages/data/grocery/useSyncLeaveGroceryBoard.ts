import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpLeaveGroceryBoard } from './groceryBoardRequests';

/** Gives a function that takes the user off a grocery board. It leaves with the next synchronisation. */
export function useSyncLeaveGroceryBoard() {
  return useServiceRequest(fetchSyncHttpLeaveGroceryBoard);
}
