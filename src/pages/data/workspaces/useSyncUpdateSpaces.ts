import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateWorkspaces } from './workspaceUpdates';

function applyEdits(
  { space, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'space'>[],
): SyncUpdates | undefined {
  const { spaces } = updateWorkspaces({ spaces: space, updates, clientSyncCounter });
  return spaces.size > 0 ? { space: [...spaces.values()] } : undefined;
}

export function useSyncUpdateSpaces(): (updates: readonly RecordEdit<'space'>[]) => void {
  return useStoreWriter(applyEdits);
}
