import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../categories/getSortedCategories';
import { createRecordsSelector } from '../store/createRecordsSelector';
import { useSyncStoreSubscription } from '../store/useSyncStoreSubscription';
import { isTaskVisibleInGroup } from './taskPredicates';

const allMyTasksSelector = createRecordsSelector({
  kind: 'task',
  createPredicate({ category }) {
    const categoryIds = getAllowedCategoriesIdsInAllTasksGroups(category);
    return (task) => isTaskVisibleInGroup(task) && categoryIds.has(task.categoryId);
  },
  isPredicateStale: ({ category }) => category.size > 0,
});

/** Returns the open and checked top-level tasks of all lists except grocery lists, by ID. */
export function useSyncAllMyTasks(): ReadonlyMap<string, TaskRecord> {
  return useSyncStoreSubscription(allMyTasksSelector).records;
}
