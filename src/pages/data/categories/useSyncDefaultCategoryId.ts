import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { getDefaultCategory } from './getDefaultCategory';

const idSelector = createDerivedSelector(
  ['category'],
  ({ category }) => getDefaultCategory(category)?.id ?? null,
);

/** Returns the ID of the list for tasks that are created without one, or null if no list is eligible. */
export function useSyncDefaultCategoryId(): string | null {
  return useSyncStoreSubscription(idSelector);
}
