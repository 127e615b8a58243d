import { areMapsEqual } from './areMapsEqual';
import { createDerivedSelector } from './createDerivedSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

const sizesSelector = createDerivedSelector<ReadonlyMap<string, number>>(
  ['category', 'task'],
  (store) => new Map(Array.from(store.categoriesUncheckedTaskIds, ([id, taskIds]) => [id, taskIds.size])),
  areMapsEqual,
);

/** How many open tasks each list has. Lists without one are absent. */
export function useSyncCategoriesSizes(): ReadonlyMap<string, number> {
  return useSyncStoreSubscription(sizesSelector);
}
