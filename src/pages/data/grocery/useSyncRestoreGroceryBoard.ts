import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreGroceryBoard } from './groceryBoardRequests';

/** The restored board appears in the store after the next sync. */
export function useSyncRestoreGroceryBoard() {
  return useServiceRequest(fetchSyncHttpRestoreGroceryBoard);
}
