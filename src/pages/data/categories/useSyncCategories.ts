import { useEffect, useMemo } from 'react';
import { useSyncContext } from '../store/SyncContext';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { getSortedCategories } from './getSortedCategories';
import { useSyncCategoriesSizes } from './useSyncCategoriesSizes';
import { useSyncCreateCategory } from './useSyncCreateCategory';
import { useSyncUpdateCategories } from './useSyncUpdateCategories';
import { useSyncUpdateDefaultCategory } from './useSyncUpdateDefaultCategory';

/** The lists in their order, and all that changes them. Those without a position of their own get one. */
export function useSyncCategories() {
  const { read, update } = useSyncContext();
  const syncCategories = useSyncQueryAll('category');
  const { categories, defaultCategory, updates } = useMemo(
    () =>
      getSortedCategories({
        categories: syncCategories.values(),
        clientSyncCounter: read().clientSyncCounter,
      }),
    [read, syncCategories],
  );

  useEffect(() => {
    if (!updates) return;
    // Another screen may have healed or changed them since they were drawn.
    const { category, clientSyncCounter } = read();
    const healed = getSortedCategories({ categories: category.values(), clientSyncCounter }).updates;
    if (healed) update(healed);
  }, [read, update, updates]);

  return {
    syncCategories,
    categories,
    categoriesSizes: useSyncCategoriesSizes(),
    defaultCategoryId: defaultCategory?.id ?? null,
    createCategory: useSyncCreateCategory(),
    updateCategories: useSyncUpdateCategories(),
    updateDefaultCategory: useSyncUpdateDefaultCategory(),
  };
}
