import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import { changeCheckedGroceryItems } from './groceryItemUpdates';

const change = (store: SyncStoreSnapshot, boardId: string) =>
  changeCheckedGroceryItems(store, boardId, GroceryCardStatus.Active);

/** Gives a function that opens all checked items of a grocery board. */
export function useSyncUncheckGroceryCards(): (boardId: string) => void {
  return useStoreWriter(change);
}
