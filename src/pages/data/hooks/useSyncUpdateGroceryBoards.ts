import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateGroceryBoards } from '../updates/groceryUpdates';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useStoreWriter } from './useStoreWriter';

function applyEdits(
  { groceryBoard, clientSyncCounter }: SyncStoreSnapshot,
  updates: readonly RecordEdit<'groceryBoard'>[],
): SyncUpdates | undefined {
  const { groceryBoards } = updateGroceryBoards({ groceryBoard, updates, clientSyncCounter });
  return groceryBoards.size > 0 ? { groceryBoard: [...groceryBoards.values()] } : undefined;
}

/** Gives a function that changes fields of grocery boards. */
export function useSyncUpdateGroceryBoards(): (updates: readonly RecordEdit<'groceryBoard'>[]) => void {
  return useStoreWriter(applyEdits);
}
