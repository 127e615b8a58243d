import { getDefaultCategory } from '../updates/getDefaultCategory';
import { createDerivedSelector } from './createDerivedSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

const idSelector = createDerivedSelector(
  ['category'],
  ({ category }) => getDefaultCategory(category)?.id ?? null,
);

/** The list of tasks that name none; null while there is none that could be it. */
export function useSyncDefaultCategoryId(): string | null {
  return useSyncStoreSubscription(idSelector);
}
