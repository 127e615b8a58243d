import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpJoinGroceryBoard } from './groceryBoardRequests';

/** The board appears in the store after the next sync. */
export function useSyncJoinGroceryBoard() {
  return useServiceRequest(fetchSyncHttpJoinGroceryBoard);
}
