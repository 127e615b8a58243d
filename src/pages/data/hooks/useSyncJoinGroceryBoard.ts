import { fetchSyncHttpJoinGroceryBoard } from '../rest/groceryBoardRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that puts the user on a grocery board. It comes with the next synchronisation. */
export function useSyncJoinGroceryBoard() {
  return useServiceRequest(fetchSyncHttpJoinGroceryBoard);
}
