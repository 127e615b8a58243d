import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCardChecklists } from './checklistUpdates';

function applyEdits(
  { cardChecklist, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'cardChecklist'>[],
): SyncUpdates | undefined {
  const { cardChecklists } = updateCardChecklists({
    cardChecklists: cardChecklist,
    updates,
    clientSyncCounter,
  });
  return cardChecklists.size > 0 ? { cardChecklist: [...cardChecklists.values()] } : undefined;
}

export function useSyncUpdateCardChecklists(): (updates: readonly RecordEdit<'cardChecklist'>[]) => void {
  return useStoreWriter(applyEdits);
}
