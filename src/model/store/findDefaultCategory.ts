/*
 * Looks up the default category with a linear scan over the store's categories.
 */
import type { CategoryRecord } from '../records/CategoryRecord';
import type { SyncStore } from './SyncStore';

export function findDefaultCategory(store: SyncStore): CategoryRecord | undefined {
  for (const category of store.category.values()) {
    // With several defaults the earliest inserted wins, because the map iterates in insertion
    // order.
    if (category.isDefault === true) return category;
  }
  return undefined;
}
