/*
 * Gathers what the print document needs from the store: a page title, the groups of the view and
 * the sub-tasks by parent. The hook itself reads no tasks; the function it returns does so when
 * called, which gives one consistent snapshot per print.
 */
import { groupBy } from 'es-toolkit';
import type { MessageId } from '../../../../../i18n/MessageId';
import { useI18n } from '../../../../../i18n/useI18n';
import { TaskStatus } from '../../../../../model/enums/TaskStatus';
import { Positioning2 } from '../../../../../model/positions/Positioning2';
import type { TaskRecord } from '../../../../../model/records/TaskRecord';
import { useSyncContext } from '../../../../data/store/SyncContext';
import {
  createTaskGroups,
  type TaskGroupsView,
} from '../../../../data/taskGroups/createAnyTaskGroupsGrouper';
import type { TaskGroupCid } from '../../../../data/taskGroups/TaskGroup';
import { TaskGroupsType } from '../../../../data/taskGroups/TaskGroupsType';
import { isSubTaskVisible } from '../../../../data/tasks/taskPredicates';

export interface TasksPrintVersionInfo {
  readonly pageTitle: string;
  /** Only groups that have unchecked tasks, and only their unchecked tasks. */
  readonly groups: readonly { cid: TaskGroupCid; title: string; tasks: readonly TaskRecord[] }[];
  /** Keyed by the ID of the parent task. */
  readonly subTasks: Partial<Record<string, readonly TaskRecord[]>>;
}

/** Returns a function that collects the printable content of a view. The URL's filters are ignored. */
export function useTasksGetSyncPrintVersionInfo(): (view: TaskGroupsView) => TasksPrintVersionInfo {
  const { formatMessage } = useI18n();
  const { read } = useSyncContext();
  return (view) => {
    const store = read();
    // A list filter takes precedence over a label filter, and the fixed titles apply only without
    // either. The result is undefined if the filtered record is missing or has no name.
    const getTitle = () => {
      if (view.groupsCategoryIdFilter) return store.category.get(view.groupsCategoryIdFilter)?.name;
      if (view.groupsLabelIdFilter) return store.label.get(view.groupsLabelIdFilter)?.name;
      const isWeek = view.groupsType === TaskGroupsType.NEXT_SEVEN_DAYS;
      return formatMessage(isWeek ? '_.tasks.page-title.next-seven-days' : '_.tasks.allMyTasks');
    };
    // A group title is either a message ID or finished text, and the flag tells which, so only the
    // former is translated.
    const groups = createTaskGroups({ ...view, store }).groups.map(([meta, tasks]) => ({
      cid: meta.cid,
      title: meta.isGroupTitleI18nId ? formatMessage(meta.groupTitle as MessageId) : meta.groupTitle,
      tasks: tasks.filter(({ status }) => status === TaskStatus.UNCHECKED),
    }));
    // Spreading makes a new array, so sorting leaves the store alone. Sorting comes before
    // `groupBy`, which keeps the order within each group. The sub-tasks come from the whole store,
    // since the document looks up only the parents that it prints.
    const subTasks = [...store.task.values()]
      .filter(isSubTaskVisible)
      .sort(Positioning2.comparePositionProperty);
    // `||` instead of `??` makes an empty name fall back as well: a name of two spaces is trimmed
    // to nothing and printed as untitled.
    return {
      pageTitle: getTitle()?.trim() || formatMessage('_.untitled'),
      groups: groups.filter(({ tasks }) => tasks.length > 0),
      subTasks: groupBy(subTasks, ({ parentGlobalTaskId }) => parentGlobalTaskId ?? ''),
    };
  };
}
