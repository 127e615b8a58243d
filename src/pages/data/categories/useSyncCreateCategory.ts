import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createCategory } from './categoryUpdates';

function create(store: SyncStoreSnapshot, { name }: { name: string }) {
  const category = createCategory(store.category.values(), { name });
  return [{ category }, { category: [category] }] as const;
}

/** Makes a list and gives it back. It throws for a name that can't be. */
export function useSyncCreateCategory(): (values: { name: string }) => { category: CategoryRecord } {
  return useStoreCreator(create);
}
