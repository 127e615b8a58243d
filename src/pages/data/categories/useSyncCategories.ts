import { useEffect, useMemo } from 'react';
import { useSyncContext } from '../store/SyncContext';
import { useSyncQueryAll } from '../store/useSyncQueryAll';
import { getSortedCategories } from './getSortedCategories';
import { useSyncCreateCategory } from './useSyncCreateCategory';
import { useSyncUpdateCategories } from './useSyncUpdateCategories';
import { useSyncUpdateDefaultCategory } from './useSyncUpdateDefaultCategory';

/**
 * The default hook for lists: returns them sorted by position, with the functions that change them, and
 * repairs missing or duplicate positions. A task row should use the cheaper `useSyncCategoryName` instead.
 */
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
    // Recompute from the store: another component may have repaired or changed the lists since this render.
    const { category, clientSyncCounter } = read();
    const healed = getSortedCategories({ categories: category.values(), clientSyncCounter }).updates;
    if (healed) update(healed);
  }, [read, update, updates]);

  return {
    syncCategories,
    categories,
    defaultCategoryId: defaultCategory?.id ?? null,
    createCategory: useSyncCreateCategory(),
    updateCategories: useSyncUpdateCategories(),
    updateDefaultCategory: useSyncUpdateDefaultCategory(),
  };
}
