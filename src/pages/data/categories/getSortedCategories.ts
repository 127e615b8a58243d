/*
 * Prepares lists for display: drops the deleted ones, orders the rest, picks the default and
 * reports position repairs. Nothing is written here; the repairs are returned, so the function can
 * run during a render and the caller can store them later.
 */
import { filterMapToValuesArray } from '../../../base/filterMapToValuesArray';
import { Positioning2 } from '../../../model/positions/Positioning2';
import type { CategoryRecord } from '../../../model/records/CategoryRecord';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { getDefaultCategory } from './getDefaultCategory';
import { updateCategory } from './updateCategory';

interface Options {
  categories: Iterable<CategoryRecord>;
  clientSyncCounter: number;
}

interface SortedCategories {
  /** Sorted by position. Deleted lists are excluded. */
  categories: CategoryRecord[];
  defaultCategory: CategoryRecord | null;
  /** Repairs of missing or duplicate positions, for the caller to write to the store. */
  updates: SyncUpdates | undefined;
}

export function getSortedCategories({ categories, clientSyncCounter }: Options): SortedCategories {
  // The spread makes a new array, still in input order. The returned categories are this same
  // array, so their order depends on what healPositionsArray does to it in place.
  const sorted = [...categories].filter(({ isDeleted }) => isDeleted !== 1);
  const { updated } = Positioning2.healPositionsArray(sorted, (model, value) =>
    updateCategory({ model, key: 'position', value, clientSyncCounter }),
  );
  // With no repairs, updates is undefined, which useSyncCategories tests to skip its write.
  return {
    categories: sorted,
    defaultCategory: getDefaultCategory(new Map(sorted.map((category) => [category.id, category]))),
    updates: updated.length > 0 ? { category: updated } : undefined,
  };
}

/** Returns whether views that span several lists include this list's tasks. */
export function isAllowedCategoryInAllTasksGroups({
  isDeleted,
  isGroceryList,
}: Pick<CategoryRecord, 'isDeleted' | 'isGroceryList'>): boolean {
  return isDeleted !== 1 && !isGroceryList;
}

export function getAllowedCategoriesIdsInAllTasksGroups(
  categories: ReadonlyMap<string, CategoryRecord>,
): Set<string> {
  const allowed = filterMapToValuesArray(categories, isAllowedCategoryInAllTasksGroups);
  return new Set(allowed.map(({ id }) => id));
}
