import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { areMapsEqual } from './areMapsEqual';
import { type SyncStoreSelector, useSyncStoreSubscription } from './useSyncStoreSubscription';

function getSizes({ categoriesUncheckedTaskIds }: SyncStoreSnapshot): ReadonlyMap<string, number> {
  return new Map(Array.from(categoriesUncheckedTaskIds, ([id, taskIds]) => [id, taskIds.size]));
}

const sizesSelector: SyncStoreSelector<ReadonlyMap<string, number>> = {
  getValue: getSizes,
  getUpdatedValue(previous, { changes, store }) {
    if (changes.category.size === 0 && changes.task.size === 0) return previous;
    const sizes = getSizes(store);
    return areMapsEqual(previous, sizes) ? previous : sizes;
  },
};

/** How many open tasks each list has. Lists that never had one are absent. */
export function useSyncCategoriesSizes(): ReadonlyMap<string, number> {
  return useSyncStoreSubscription(sizesSelector);
}
