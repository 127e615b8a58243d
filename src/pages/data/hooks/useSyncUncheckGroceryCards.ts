import { GroceryCardStatus } from '../../../model/enums/GroceryCardStatus';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { changeCheckedGroceryItems } from '../boards/groceryItemUpdates';
import { useStoreWriter } from './useStoreWriter';

const change = (store: SyncStoreSnapshot, boardId: string) =>
  changeCheckedGroceryItems(store, boardId, GroceryCardStatus.Active);

/** Gives a function that opens all checked items of a grocery board. */
export function useSyncUncheckGroceryCards(): (boardId: string) => void {
  return useStoreWriter(change);
}
