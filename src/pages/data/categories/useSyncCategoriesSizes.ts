import { areMapsEqual } from '../store/areMapsEqual';
import { createDerivedSelector } from '../store/createDerivedSelector';
import { useLateStoreSubscription } from '../store/useSyncStoreSubscription';

const sizesSelector = createDerivedSelector<ReadonlyMap<string, number>>(
  ['category', 'task'],
  (store) => new Map(Array.from(store.categoriesUncheckedTaskIds, ([id, taskIds]) => [id, taskIds.size])),
  areMapsEqual,
);

/** Returns the number of open tasks by list ID. Lists without open tasks are omitted. */
export function useSyncCategoriesSizes(): ReadonlyMap<string, number> {
  return useLateStoreSubscription(sizesSelector);
}
