import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateUsers } from './userUpdates';

function applyEdits(
  { user, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'user'>[],
): SyncUpdates | undefined {
  const { users } = updateUsers({ users: user, updates, clientSyncCounter });
  return users.size > 0 ? { user: [...users.values()] } : undefined;
}

export function useSyncUpdateUsers(): (updates: readonly RecordEdit<'user'>[]) => void {
  return useStoreWriter(applyEdits);
}
