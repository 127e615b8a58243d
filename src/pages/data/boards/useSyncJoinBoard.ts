import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpJoinBoard } from './boardRequests';

/** The board appears in the store after the next sync. */
export function useSyncJoinBoard() {
  return useServiceRequest(fetchSyncHttpJoinBoard);
}
