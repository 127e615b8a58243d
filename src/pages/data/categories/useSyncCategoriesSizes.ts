import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

const sizesSelector = createDerivedSelector<ReadonlyMap<string, number>>(
  ['category', 'task'],
  (store) => new Map(Array.from(store.categoriesUncheckedTaskIds, ([id, taskIds]) => [id, taskIds.size])),
  areMapsEqual,
);

/** How many open tasks each list has. Lists without one are absent. */
export function useSyncCategoriesSizes(): ReadonlyMap<string, number> {
  return useSyncStoreSubscription(sizesSelector);
}
