import type { GroceryCardRecord } from '../../../model/records/GroceryCardRecord';
import { useStoreCreator } from '../store/useStoreCreator';
import { addGroceryItem, type NewGroceryItem } from './groceryItemUpdates';

/** Adds the item to the section of its category, and creates that section if it doesn't exist. */
export function useSyncCreateGroceryCard(): (item: NewGroceryItem) => GroceryCardRecord {
  return useStoreCreator(addGroceryItem);
}
