import { toMerged } from 'es-toolkit';
import type { BoardRecord } from '../../../model/records/BoardRecord';
import { type ServiceAccess, useServiceOperation } from '../rest/useServiceOperation';
import { fetchSyncHttpUpdateBoardCustomPermissions } from './boardRequests';
import { type BoardReference, changeBoard } from './changeBoard';

async function save(
  access: ServiceAccess,
  board: BoardReference,
  changed: NonNullable<BoardRecord['customPermissions']>,
) {
  await fetchSyncHttpUpdateBoardCustomPermissions(access.authToken, board.id, changed);
  changeBoard(access, board, ({ customPermissions }) => ({
    customPermissions: toMerged(customPermissions ?? {}, changed),
  }));
}

/** Returns a function that changes some of a board's custom permissions. The others stay as they are. */
export function useSyncUpdateBoardCustomPermissions() {
  return useServiceOperation(save);
}
