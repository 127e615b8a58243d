import { createDerivedSelector } from '../store/createDerivedSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { getDefaultCategory } from './getDefaultCategory';

const idSelector = createDerivedSelector(
  ['category'],
  ({ category }) => getDefaultCategory(category)?.id ?? null,
);

/** The list of tasks that name none; null while there is none that could be it. */
export function useSyncDefaultCategoryId(): string | null {
  return useSyncStoreSubscription(idSelector);
}
