import { useMemo } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../categories/getSortedCategories';
import { type SyncStoreSelector, useLateStoreSubscription } from '../store/useSyncStoreSubscription';
import { isTaskVisibleInGroup } from './taskPredicates';

/**
 * Counts the open top-level tasks outside grocery lists. With `dueBefore`, counts only tasks that are due
 * before that time.
 */
export function useSyncOpenCount(dueBefore: number | null): number {
  return useLateStoreSubscription(useMemo(() => createOpenCountSelector(dueBefore), [dueBefore]));
}

/** The selector remembers which tasks it has counted, so it only re-examines tasks that changed. */
function createOpenCountSelector(dueBefore: number | null): SyncStoreSelector<number> {
  const counted = new Set<string>();
  let categoryIds = new Set<string>();

  function isCounted(task: TaskRecord): boolean {
    if (task.status !== TaskStatus.UNCHECKED || !isTaskVisibleInGroup(task)) return false;
    return categoryIds.has(task.categoryId) && (dueBefore === null || (task.dueDate || Infinity) < dueBefore);
  }

  function getValue(store: SyncStoreSnapshot): number {
    categoryIds = getAllowedCategoriesIdsInAllTasksGroups(store.category);
    counted.clear();
    for (const task of store.task.values()) if (isCounted(task)) counted.add(task.id);
    return counted.size;
  }

  return {
    getValue,
    getUpdatedValue(_previous, { changes, store }) {
      if (changes.category.size > 0) return getValue(store);
      for (const [id, task] of changes.task) {
        if (task && isCounted(task)) counted.add(id);
        else counted.delete(id);
      }
      return counted.size;
    },
  };
}
