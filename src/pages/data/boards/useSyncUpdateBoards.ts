import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateBoards } from './boardUpdates';

function applyEdits(
  { board, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'board'>[],
): SyncUpdates | undefined {
  const { boards } = updateBoards({ boards: board, updates, clientSyncCounter });
  return boards.size > 0 ? { board: [...boards.values()] } : undefined;
}

export function useSyncUpdateBoards(): (updates: readonly RecordEdit<'board'>[]) => void {
  return useStoreWriter(applyEdits);
}
