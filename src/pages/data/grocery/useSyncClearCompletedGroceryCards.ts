import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { changeCheckedGroceryItems } from './groceryItemUpdates';

const change = (store: SyncStoreSnapshot, boardId: string) =>
  changeCheckedGroceryItems(store, boardId, GroceryCardStatus.Deleted);

/** Returns a function that deletes all checked items of a grocery board. */
export function useSyncClearCompletedGroceryCards(): (boardId: string) => void {
  return useStoreWriter(change);
}
