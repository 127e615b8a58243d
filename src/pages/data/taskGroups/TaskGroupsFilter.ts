import { TaskGroupsType } from './TaskGroupsType';

/** How a view groups its tasks. The user's choice is stored as a number, so the values must not change. */
export enum TaskGroupsFilter {
  /** By due date range or, in the Next 7 Days view, by day. */
  TIME = 0,
  CATEGORY = 1,
  LABEL = 2,
}

export const TIME_AND_CATEGORY: readonly TaskGroupsFilter[] = [
  TaskGroupsFilter.TIME,
  TaskGroupsFilter.CATEGORY,
];

const ALL_FILTERS: readonly TaskGroupsFilter[] = [...TIME_AND_CATEGORY, TaskGroupsFilter.LABEL];

export function getTaskGroupsTypeAllowedFilters(type: TaskGroupsType): readonly TaskGroupsFilter[] {
  return type === TaskGroupsType.ALL_TASKS ? ALL_FILTERS : TIME_AND_CATEGORY;
}

/** Returns the grouping to use when the user has not chosen one. */
export function getTaskGroupsTypeDefaultFilter(type: TaskGroupsType): TaskGroupsFilter {
  return type === TaskGroupsType.CATEGORY ? TaskGroupsFilter.CATEGORY : TaskGroupsFilter.TIME;
}
