import { fetchSyncHttpRestoreGroceryBoard } from '../rest/groceryBoardRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that takes a grocery board out of the archive. It comes with the next synchronisation. */
export function useSyncRestoreGroceryBoard() {
  return useServiceRequest(fetchSyncHttpRestoreGroceryBoard);
}
