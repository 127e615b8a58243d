import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateTags } from './tagUpdates';

function applyEdits(
  { tag, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'tag'>[],
): SyncUpdates | undefined {
  const { tags } = updateTags({ tags: tag, updates, clientSyncCounter });
  return tags.size > 0 ? { tag: [...tags.values()] } : undefined;
}

export function useSyncUpdateTags(): (updates: readonly RecordEdit<'tag'>[]) => void {
  return useStoreWriter(applyEdits);
}
