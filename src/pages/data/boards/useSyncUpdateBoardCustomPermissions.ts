import type { BoardRecord } from '../../../model/records/BoardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpUpdateBoardCustomPermissions } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';

async function save(
  access: ServiceAccess,
  board: BoardReference,
  customPermissions: BoardRecord['customPermissions'],
) {
  await fetchSyncHttpUpdateBoardCustomPermissions(access.authToken, board.id, customPermissions);
  changeBoard(access, board, () => ({ customPermissions }));
}

/** Returns a function that replaces all custom permissions of a board. */
export function useSyncUpdateBoardCustomPermissions() {
  return useServiceOperation(save);
}
