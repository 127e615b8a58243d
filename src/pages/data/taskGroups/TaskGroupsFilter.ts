import { TaskGroupsType } from './TaskGroupsType';

/** What the tasks of a view are grouped by. The user's choice is stored: the numbers stay as they are. */
export enum TaskGroupsFilter {
  /** By due date, or by day. */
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

/** For a user who has chosen none. */
export function getTaskGroupsTypeDefaultFilter(type: TaskGroupsType): TaskGroupsFilter {
  return type === TaskGroupsType.CATEGORY ? TaskGroupsFilter.CATEGORY : TaskGroupsFilter.TIME;
}
