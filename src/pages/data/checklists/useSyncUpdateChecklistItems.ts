import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCardChecklistItems } from './checklistUpdates';

function applyEdits(
  { checklistItem, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'checklistItem'>[],
): SyncUpdates | undefined {
  const { checklistItems } = updateCardChecklistItems({
    checklistItems: checklistItem,
    updates,
    clientSyncCounter,
  });
  return checklistItems.size > 0 ? { checklistItem: [...checklistItems.values()] } : undefined;
}

export function useSyncUpdateChecklistItems(): (updates: readonly RecordEdit<'checklistItem'>[]) => void {
  return useStoreWriter(applyEdits);
}
