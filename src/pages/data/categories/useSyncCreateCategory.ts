/*
 * Creates a list from a name, placed after the existing ones, and writes it to the store.
 */
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createCategory } from './categoryUpdates';

function create(store: SyncStoreSnapshot, { name }: { name: string }) {
  const category = createCategory(store.category.values(), { name });
  // The first element is what the caller gets back, the second is the store update. Both hold the
  // same record.
  return [{ category }, { category: [category] }] as const;
}

/** The returned function throws if the name is invalid. */
export function useSyncCreateCategory(): (values: { name: string }) => { category: CategoryRecord } {
  return useStoreCreator(create);
}
