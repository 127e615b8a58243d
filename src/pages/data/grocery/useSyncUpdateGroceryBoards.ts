import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateGroceryBoards } from './groceryUpdates';

function applyEdits(
  { groceryBoard, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'groceryBoard'>[],
): SyncUpdates | undefined {
  const { groceryBoards } = updateGroceryBoards({ groceryBoard, updates, clientSyncCounter });
  return groceryBoards.size > 0 ? { groceryBoard: [...groceryBoards.values()] } : undefined;
}

export function useSyncUpdateGroceryBoards(): (updates: readonly RecordEdit<'groceryBoard'>[]) => void {
  return useStoreWriter(applyEdits);
}
