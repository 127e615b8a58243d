import type { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { useStoreCreator } from '../store/useStoreCreator';
import { addGroceryItem, type NewGroceryItem } from './groceryItemUpdates';

/** Makes an item in the section of its category, and that section for the first one. */
export function useSyncCreateGroceryCard(): (item: NewGroceryItem) => GroceryCardRecord {
  return useStoreCreator(addGroceryItem);
}
