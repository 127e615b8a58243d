import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskDueDateGroup } from './TaskDueDateGroup';
import type { TaskGroupsFilter } from './TaskGroupsFilter';
import type { TaskGroupsType } from './TaskGroupsType';

/** Tells the groups of a view apart: a due-date group, an ISO weekday, or the id of a list or label. */
export type TaskGroupCid = string | number;

export interface TaskGroupMeta {
  readonly type: TaskGroupsType;
  readonly filter: TaskGroupsFilter;
  readonly cid: TaskGroupCid;
  readonly groupTitle: string;
  /** The title is the id of a message, not the text itself. */
  readonly isGroupTitleI18nId: boolean;
  /** The group's list, or the only one of the view. */
  readonly categoryId: string | null;
  /** The only label of the view. */
  readonly labelId: string | null;
  readonly color: string | null;
  readonly dueDateGroup: TaskDueDateGroup | null;
  readonly isoWeekday: IsoWeekday | null;
  /** When a task is due that is moved here from another time; null: no more. */
  readonly defaultDueDate: number | null;
  /** The first time that belongs here. */
  readonly dueDateStart: number | null;
  /** The first time that doesn't any more. */
  readonly dueDateEnd: number | null;
}

type RequiredFields = 'type' | 'filter' | 'cid' | 'groupTitle';

/** A group's tasks are the open ones in the order of their positions, and then the checked ones. */
export type TaskGroup = readonly [meta: TaskGroupMeta, tasks: readonly TaskRecord[]];

/** The groups of a view. What a change leaves alone stays the same object. */
export type TaskGroups = readonly TaskGroup[];

export function createTaskGroupMeta(
  fields: Pick<TaskGroupMeta, RequiredFields> & Partial<TaskGroupMeta>,
): TaskGroupMeta {
  return {
    isGroupTitleI18nId: false,
    categoryId: null,
    labelId: null,
    color: null,
    dueDateGroup: null,
    isoWeekday: null,
    defaultDueDate: 0,
    dueDateStart: null,
    dueDateEnd: null,
    ...fields,
  };
}

export function findTaskGroup(groups: TaskGroups, cid: TaskGroupCid): TaskGroup | undefined {
  return groups.find(([meta]) => meta.cid === cid);
}
