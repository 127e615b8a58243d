import { createCategoryGrouping } from './createCategoryGrouping';
import { createLabelGrouping } from './createLabelGrouping';
import { createTaskGroupsGrouper, type TaskGroupsGrouper } from './createTaskGroupsGrouper';
import { createTimeGrouping } from './createTimeGrouping';
import type { GroupedView } from './GroupedView';
import { getTaskGroupsTypeAllowedFilters, TaskGroupsFilter } from './TaskGroupsFilter';
import type { TaskGroupsStore } from './TaskGroupsStore';
import { TaskGroupsType } from './TaskGroupsType';

export interface TaskGroupsView {
  readonly groupsType: TaskGroupsType;
  readonly groupsFilter: TaskGroupsFilter;
  /** The list's ID, if the view shows a single list. */
  readonly groupsCategoryIdFilter?: string | null | undefined;
  /** The label's ID, if the view shows a single label. */
  readonly groupsLabelIdFilter?: string | null | undefined;
}

const GROUPINGS = {
  [TaskGroupsFilter.TIME]: createTimeGrouping,
  [TaskGroupsFilter.CATEGORY]: createCategoryGrouping,
  [TaskGroupsFilter.LABEL]: createLabelGrouping,
};

/**
 * Returns the grouper for a view. Falls back to grouping all tasks if the view is not a task view, doesn't
 * support the grouping, or lacks its list or label ID.
 */
export function createAnyTaskGroupsGrouper(view: TaskGroupsView): TaskGroupsGrouper {
  return createTaskGroupsGrouper(GROUPINGS[view.groupsFilter](toGroupedView(view)));
}

/** Builds a view's groups once, from the current state of the store. */
export function createTaskGroups({
  store,
  now = Date.now(),
  ...view
}: TaskGroupsView & { readonly store: TaskGroupsStore; readonly now?: number }): ReturnType<
  TaskGroupsGrouper['createGroups']
> {
  return createAnyTaskGroupsGrouper(view).createGroups(store, now);
}

function toGroupedView({
  groupsType: type,
  groupsFilter,
  groupsCategoryIdFilter,
  groupsLabelIdFilter,
}: TaskGroupsView): GroupedView {
  const allTasks = { type: TaskGroupsType.ALL_TASKS, categoryId: null, labelId: null };
  if (!getTaskGroupsTypeAllowedFilters(type).includes(groupsFilter)) return allTasks;
  switch (type) {
    case TaskGroupsType.MYDAY:
    case TaskGroupsType.NEXT_SEVEN_DAYS:
      return { ...allTasks, type };
    case TaskGroupsType.CATEGORY:
      return groupsCategoryIdFilter ? { ...allTasks, type, categoryId: groupsCategoryIdFilter } : allTasks;
    case TaskGroupsType.LABEL:
      return groupsLabelIdFilter ? { ...allTasks, type, labelId: groupsLabelIdFilter } : allTasks;
    default:
      return allTasks;
  }
}
