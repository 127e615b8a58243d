import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateGroceryCards } from './groceryUpdates';

function applyEdits(
  { groceryCard, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'groceryCard'>[],
): SyncUpdates | undefined {
  const { groceryCards } = updateGroceryCards({ cards: groceryCard, updates, clientSyncCounter });
  return groceryCards.size > 0 ? { groceryCard: [...groceryCards.values()] } : undefined;
}

export function useSyncUpdateGroceryCards(): (updates: readonly RecordEdit<'groceryCard'>[]) => void {
  return useStoreWriter(applyEdits);
}
