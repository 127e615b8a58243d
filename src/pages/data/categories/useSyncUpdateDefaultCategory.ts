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

/** Gives a function that chooses the list of tasks that name none. */
export function useSyncUpdateDefaultCategory(): (categoryId: string) => void {
  return useStoreWriter(choose);
}
