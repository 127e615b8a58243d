/*
 * Switches a board's public view on the service and then mirrors the result in the store. If the
 * request rejects, the stored link stays as it was.
 */
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpDisablePublicView, fetchSyncHttpEnablePublicView } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';

async function enable(access: ServiceAccess, board: BoardReference) {
  const response = await fetchSyncHttpEnablePublicView(access.authToken, board.id);
  // The service determines the link, so it can't be stored before the response. The caller also
  // receives that response.
  changeBoard(access, board, () => ({ publicViewUrl: response.url }));
  return response;
}

async function disable(access: ServiceAccess, board: BoardReference) {
  await fetchSyncHttpDisablePublicView(access.authToken, board.id);
  changeBoard(access, board, () => ({ publicViewUrl: null }));
}

/** Turns on or off the link at which anyone can read the board. */
export function useSyncBoardPublicView() {
  return {
    syncEnablePublicView: useServiceOperation(enable),
    syncDisablePublicView: useServiceOperation(disable),
  };
}
