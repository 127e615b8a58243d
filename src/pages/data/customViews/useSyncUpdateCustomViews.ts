import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCustomViews } from './customViewUpdates';

function applyEdits(
  { userCustomView, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'userCustomView'>[],
): SyncUpdates | undefined {
  const { userCustomViews } = updateCustomViews({
    userCustomViews: userCustomView,
    updates,
    clientSyncCounter,
  });
  return userCustomViews.size > 0 ? { userCustomView: [...userCustomViews.values()] } : undefined;
}

export function useSyncUpdateCustomViews(): (updates: readonly RecordEdit<'userCustomView'>[]) => void {
  return useStoreWriter(applyEdits);
}
