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
  /** The list of a view that shows one. */
  readonly groupsCategoryIdFilter?: string | null | undefined;
  /** The label of a view that shows one. */
  readonly groupsLabelIdFilter?: string | null | undefined;
}

const GROUPINGS = {
  [TaskGroupsFilter.TIME]: createTimeGrouping,
  [TaskGroupsFilter.CATEGORY]: createCategoryGrouping,
  [TaskGroupsFilter.LABEL]: createLabelGrouping,
};

/** Groups all tasks where the view is none of tasks, can't be grouped like that, or doesn't say which list or label it shows. */
export function createAnyTaskGroupsGrouper(view: TaskGroupsView): TaskGroupsGrouper {
  return createTaskGroupsGrouper(GROUPINGS[view.groupsFilter](toGroupedView(view)));
}

/** The groups of a view that shows the store as it is now. */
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
