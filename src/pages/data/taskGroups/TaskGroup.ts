import type { MessageId } from '../../../i18n/MessageId';
import type { I18nFormats } from '../../../i18n/useI18n';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { TaskDueDateGroup } from './TaskDueDateGroup';
import type { TaskGroupsFilter } from './TaskGroupsFilter';
import type { TaskGroupsType } from './TaskGroupsType';

/** Identifies a group within a view: a due date group, an ISO weekday, or the ID of a list or label. */
export type TaskGroupCid = string | number;

export interface TaskGroupMeta {
  readonly type: TaskGroupsType;
  readonly filter: TaskGroupsFilter;
  readonly cid: TaskGroupCid;
  readonly groupTitle: string;
  /** True if `groupTitle` is a message ID instead of literal text. */
  readonly isGroupTitleI18nId: boolean;
  /** The group's list, or the list that the whole view is restricted to. */
  readonly categoryId: string | null;
  /** The label that the whole view is restricted to. */
  readonly labelId: string | null;
  readonly color: string | null;
  readonly dueDateGroup: TaskDueDateGroup | null;
  readonly isoWeekday: IsoWeekday | null;
  /** The due date for a task that is moved here from another time group. Null clears the due date. */
  readonly defaultDueDate: number | null;
  /** The start of the group's due date range, inclusive. */
  readonly dueDateStart: number | null;
  /** The end of the group's due date range, exclusive. */
  readonly dueDateEnd: number | null;
}

type RequiredFields = 'type' | 'filter' | 'cid' | 'groupTitle';

/** A group and its tasks: the open tasks sorted by position, followed by the checked tasks. */
export type TaskGroup = readonly [meta: TaskGroupMeta, tasks: readonly TaskRecord[]];

/** The groups of a view. A group keeps its identity when a change does not affect it. */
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

export function getTaskGroupTitle(
  { groupTitle, isGroupTitleI18nId }: TaskGroupMeta,
  { formatMessage }: Pick<I18nFormats, 'formatMessage'>,
): string {
  return isGroupTitleI18nId ? formatMessage(groupTitle as MessageId) : groupTitle;
}

export function findTaskGroup(groups: TaskGroups, cid: TaskGroupCid): TaskGroup | undefined {
  return groups.find(([meta]) => meta.cid === cid);
}
