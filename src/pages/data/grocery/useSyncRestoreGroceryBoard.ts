import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpRestoreGroceryBoard } from './groceryBoardRequests';

/** Gives a function that takes a grocery board out of the archive. It comes with the next synchronisation. */
export function useSyncRestoreGroceryBoard() {
  return useServiceRequest(fetchSyncHttpRestoreGroceryBoard);
}
