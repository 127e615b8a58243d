import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { updateDefaultCategory } from '../updates/categoryUpdates';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useStoreWriter } from './useStoreWriter';

function choose(
  { category: categories, clientSyncCounter }: SyncStoreSnapshot,
  categoryId: string,
): SyncUpdates | undefined {
  const category = updateDefaultCategory({ categories, categoryId, clientSyncCounter });
  return category.length > 0 ? { category } : undefined;
}

/** Gives a function that chooses the list of tasks that name none. */
export function useSyncUpdateDefaultCategory(): (categoryId: string) => void {
  return useStoreWriter(choose);
}
