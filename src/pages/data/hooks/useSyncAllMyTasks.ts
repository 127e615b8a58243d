/*
 * Selects tasks with a test that depends on both the task and the current categories.
 */
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../tasks/getSortedCategories';
import { isTaskVisibleInGroup } from '../tasks/taskTests';
import { createRecordsSelector } from './createRecordsSelector';
import { useSyncStoreSubscription } from './useSyncStoreSubscription';

const allMyTasksSelector = createRecordsSelector({
  kind: 'task',
  // The allowed ids are computed once per test and then shared by all the tasks it checks.
  createTest({ category }) {
    const categoryIds = getAllowedCategoriesIdsInAllTasksGroups(category);
    return (task) => isTaskVisibleInGroup(task) && categoryIds.has(task.categoryId);
  },
  // The test holds on to ids computed from the categories, so any entry here means it has to be
  // built again.
  isTestOutdated: ({ category }) => category.size > 0,
});

/** The open and checked tasks of all lists but the grocery lists, by id; no sub-tasks. */
export function useSyncAllMyTasks(): ReadonlyMap<string, TaskRecord> {
  return useSyncStoreSubscription(allMyTasksSelector).records;
}
