/*
 * Turns a drop between date columns into a new due date and position. The columns object decides
 * which column a task is in and which day a column stands for, so the same code serves different
 * column sets. Ordinary tasks are written at once, while a move of a recurring task waits in state
 * until the dialog is submitted or cancelled.
 */
import { useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { setHourOf } from '../../../../model/utils/localTime';
import { NO_DUE_DATE } from '../../../data/filters/createTaskFilter';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';
import { useSyncRepositionRecurringTask } from '../../../data/tasks/useSyncRepositionRecurringTask';
import { useSyncUpdateTasks } from '../../../data/tasks/useSyncUpdateTasks';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import type { ItemReposition } from '../../../widgets/columns/useMultiColumnView';
import { RecurrentTaskDueDateChangeConfirmModal } from '../../../widgets/recurringMove/RecurrentTaskDueDateChangeConfirmModal';
import type { ColumnAddOptions } from './ColumnAddTask';
import { type MulticolumnTasksProps, MulticolumnTasksView } from './MulticolumnTasksView';

/** Columns that each cover a range of due dates. */
export interface TimeColumns extends ColumnAddOptions {
  readonly groups: ReadonlyMap<string, MultiColumnGroup>;
  readonly groupBy: (task: Pick<TaskRecord, 'dueDate'>) => string;
  /**
   * Null means that tasks in the column have no due date.
   */
  readonly getDueDate: (groupId: string) => number | null;
}

interface MulticolumnTasksByTimeProps extends MulticolumnTasksProps {
  tasks: ReadonlyMap<string, TaskRecord>;
  columns: TimeColumns;
}

/**
 * Keeps all that the drop decided, so that it can be carried out after the dialog closes.
 */
interface RecurringMove {
  readonly task: TaskRecord;
  readonly targetDueDate: number | null;
  readonly position: string;
}

/**
 * Shows tasks by due date. A task moved to another column takes that column's day and keeps its time of day.
 * Moving a recurring task needs confirmation.
 */
export function MulticolumnTasksByTime({ tasks, columns, ...routeProps }: MulticolumnTasksByTimeProps) {
  const updateTasks = useSyncUpdateTasks();
  const repositionRecurringTask = useSyncRepositionRecurringTask();
  const [pendingMove, setPendingMove] = useState<RecurringMove | null>(null);

  const reposition = ({ id, groupId, position }: ItemReposition) => {
    const task = tasks.get(id);
    if (!task) return;
    const positionEdit = { id, key: 'position', value: position } as const;
    // A reorder inside a column must not touch the due date. An overdue task moved up or down in a
    // column that also holds today's tasks thus stays overdue.
    if (columns.groupBy(task) === groupId) return updateTasks([positionEdit]);

    const now = Date.now();
    const day = columns.getDueDate(groupId);
    // The result is never earlier than now. A task due yesterday at 15:00 and dropped on today
    // becomes due today at 15:00 if it is now 10:00, but due right now if it is already 17:00. A
    // task without a due date has no time to keep and starts from the column's own value.
    const targetDueDate =
      day === null ? null : Math.max(task.dueDate ? setHourOf(day, task.dueDate) : day, now);
    // Neither the date nor the position of a recurring task is written yet, so cancelling leaves
    // the task as it was.
    if (isTaskRecurring(task, now)) setPendingMove({ task, targetDueDate, position });
    else updateTasks([{ id, key: 'dueDate', value: targetDueDate }, positionEdit]);
  };

  return (
    <>
      <MulticolumnTasksView
        {...routeProps}
        tasks={tasks}
        groups={columns.groups}
        groupBy={columns.groupBy}
        addOptions={columns}
        onItemReposition={reposition}
        filterNow={NO_DUE_DATE}
        hasBreadcrumbs
      />
      <RecurrentTaskDueDateChangeConfirmModal
        isVisible={pendingMove !== null}
        isEndingSeries={pendingMove?.targetDueDate === null}
        onCancel={() => setPendingMove(null)}
        onSubmit={(changeOption) => {
          // The time is read again because the dialog may have been open for a while since the
          // drop.
          if (pendingMove) repositionRecurringTask({ ...pendingMove, changeOption, now: Date.now() });
          setPendingMove(null);
        }}
      />
    </>
  );
}
