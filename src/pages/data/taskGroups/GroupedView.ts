import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../categories/getSortedCategories';
import type { TaskGroupsStore } from './TaskGroupsStore';
import type { TaskGroupsType } from './TaskGroupsType';

/** The type of a task view, and the list or label that it is restricted to. */
export interface GroupedView {
  readonly type: TaskGroupsType;
  readonly categoryId: string | null;
  readonly labelId: string | null;
}

/** Returns a predicate that checks whether a task's list and labels belong in the view. */
export function createGroupedViewFilter(
  { categoryId, labelId }: GroupedView,
  store: TaskGroupsStore,
): (task: TaskRecord) => boolean {
  const lists = categoryId ? new Set([categoryId]) : getAllowedCategoriesIdsInAllTasksGroups(store.category);
  return (task) => lists.has(task.categoryId) && (!labelId || task.labels.includes(labelId));
}
