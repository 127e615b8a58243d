import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpJoinGroceryBoard } from './groceryBoardRequests';

/** Gives a function that puts the user on a grocery board. It comes with the next synchronisation. */
export function useSyncJoinGroceryBoard() {
  return useServiceRequest(fetchSyncHttpJoinGroceryBoard);
}
