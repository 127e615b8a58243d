import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateDefaultCategory } from './categoryUpdates';

function choose(
  { category: categories, clientSyncCounter }: SyncStoreSnapshot,
  categoryId: string,
): SyncUpdates | undefined {
  const category = updateDefaultCategory({ categories, categoryId, clientSyncCounter });
  return category.length > 0 ? { category } : undefined;
}

/** Returns a function that sets the list for tasks that are created without one. */
export function useSyncUpdateDefaultCategory(): (categoryId: string) => void {
  return useStoreWriter(choose);
}
