/*
 * Checks that section IDs depend on the board and category alone, so devices that haven't synced
 * yet agree on them.
 */
import { expect, test } from 'vitest';
import { SyncStore } from '../../../model/store/SyncStore';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { addGroceryItem } from './groceryItemUpdates';

function addOnNewDevice(boardId: string, categoryId: number): string {
  // An empty store per call forces a new section.
  const store = new SyncStore() as unknown as SyncStoreSnapshot;
  const [item] = addGroceryItem(store, { boardId, categoryId, categoryName: 'Fruit', name: 'Apples' });
  return item.grocerySectionId;
}

test('devices create the same section for the same board and category, and only then', () => {
  expect(addOnNewDevice('home', 1)).toBe(addOnNewDevice('home', 1));
  // Simply joined, "home" with 11 and "home1" with 1 would both read "home11".
  const others = [addOnNewDevice('home', 1), addOnNewDevice('home', 11), addOnNewDevice('home1', 1)];
  expect(new Set(others).size).toBe(3);
});
