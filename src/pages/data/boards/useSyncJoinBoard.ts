import { useServiceRequest } from '../rest/useServiceRequest';
import { fetchSyncHttpJoinBoard } from './boardRequests';

/** Gives a function that puts the user on a board. It comes with the next synchronisation. */
export function useSyncJoinBoard() {
  return useServiceRequest(fetchSyncHttpJoinBoard);
}
