import { useMemo } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../categories/getSortedCategories';
import { createRecordsSelector } from '../store/createRecordsSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { getMidnight } from './localDates';
import { isTaskVisibleInGroup } from './taskPredicates';

/**
 * Returns the tasks of `useSyncAllMyTasks` that are overdue or due by the end of the sixth day after `now`.
 */
export function useSyncTasksNextSevenDays({ now }: { now: number }): ReadonlyMap<string, TaskRecord> {
  const end = getMidnight(now, 7);
  const selector = useMemo(
    () =>
      createRecordsSelector({
        kind: 'task',
        createPredicate({ category }) {
          const categoryIds = getAllowedCategoriesIdsInAllTasksGroups(category);
          return (task) =>
            // A due date of 0 means that there is no due date.
            Boolean(task.dueDate) &&
            (task.dueDate as number) < end &&
            isTaskVisibleInGroup(task) &&
            categoryIds.has(task.categoryId);
        },
        isPredicateStale: ({ category }) => category.size > 0,
      }),
    [end],
  );
  return useSyncStoreSubscription(selector).records;
}
