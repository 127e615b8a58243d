import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { changeCheckedGroceryItems } from './groceryItemUpdates';

const change = (store: SyncStoreSnapshot, boardId: string) =>
  changeCheckedGroceryItems(store, boardId, GroceryCardStatus.Deleted);

/** Returns a function that deletes all checked items of a grocery board and returns how many there were. */
export function useSyncClearCompletedGroceryCards(): (boardId: string) => number {
  return useStoreCreator(change);
}
