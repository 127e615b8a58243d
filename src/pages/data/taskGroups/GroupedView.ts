import type { TaskRecord } from '../../../model/records/TaskRecord';
import { getAllowedCategoriesIdsInAllTasksGroups } from '../categories/getSortedCategories';
import type { TaskGroupsStore } from './TaskGroupsStore';
import type { TaskGroupsType } from './TaskGroupsType';

/** A view and what it is limited to. */
export interface GroupedView {
  readonly type: TaskGroupsType;
  readonly categoryId: string | null;
  readonly labelId: string | null;
}

/** Tells the tasks of the view by their lists and labels. */
export function createGroupedViewFilter(
  { categoryId, labelId }: GroupedView,
  store: TaskGroupsStore,
): (task: TaskRecord) => boolean {
  const lists = categoryId ? new Set([categoryId]) : getAllowedCategoriesIdsInAllTasksGroups(store.category);
  return (task) => lists.has(task.categoryId) && (!labelId || task.labels.includes(labelId));
}
