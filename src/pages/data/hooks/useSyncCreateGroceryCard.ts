import type { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { addGroceryItem, type NewGroceryItem } from '../boards/groceryItemUpdates';
import { useStoreCreator } from './useStoreCreator';

/** Makes an item in the section of its category, and that section for the first one. */
export function useSyncCreateGroceryCard(): (item: NewGroceryItem) => GroceryCardRecord {
  return useStoreCreator(addGroceryItem);
}
