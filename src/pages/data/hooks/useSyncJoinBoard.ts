import { fetchSyncHttpJoinBoard } from '../rest/boardRequests';
import { useServiceRequest } from './useServiceRequest';

/** Gives a function that puts the user on a board. It comes with the next synchronisation. */
export function useSyncJoinBoard() {
  return useServiceRequest(fetchSyncHttpJoinBoard);
}
