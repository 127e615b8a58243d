import { useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import { NO_DUE_DATE } from '../../../data/filters/createTaskFilter';
import { setHourOf } from '../../../data/tasks/localDates';
import { isTaskRecurring } from '../../../data/tasks/taskPredicates';
import { useSyncRepositionRecurringTask } from '../../../data/tasks/useSyncRepositionRecurringTask';
import { useSyncUpdateTasks } from '../../../data/tasks/useSyncUpdateTasks';
import type { MultiColumnGroup } from '../../../widgets/columns/MultiColumnGroup';
import type { ItemReposition } from '../../../widgets/columns/useMultiColumnView';
import { RecurrentTaskDueDateChangeConfirmModal } from '../../../widgets/recurringMove/RecurrentTaskDueDateChangeConfirmModal';
import type { ColumnAdding } from './ColumnAddTask';
import { type MulticolumnTasksProps, MulticolumnTasksView } from './MulticolumnTasksView';

/** Columns that are stretches of time. */
export interface TimeColumns extends ColumnAdding {
  readonly groups: ReadonlyMap<string, MultiColumnGroup>;
  readonly groupBy: (task: TaskRecord) => string;
  readonly getDueDate: (groupId: string) => number | null;
}

interface MulticolumnTasksByTimeProps extends MulticolumnTasksProps {
  tasks: ReadonlyMap<string, TaskRecord>;
  columns: TimeColumns;
  /** The beginning of the day. */
  today: number;
}

interface RecurringMove {
  readonly task: TaskRecord;
  readonly targetDueDate: number | null;
  readonly position: string;
}

/** A task moved to another column gets that column's day and keeps its time. One that repeats asks first. */
export function MulticolumnTasksByTime({
  tasks,
  columns,
  today,
  ...routeProps
}: MulticolumnTasksByTimeProps) {
  const updateTasks = useSyncUpdateTasks();
  const repositionRecurringTask = useSyncRepositionRecurringTask();
  const [pendingMove, setPendingMove] = useState<RecurringMove | null>(null);

  const reposition = ({ id, groupId, position }: ItemReposition) => {
    const task = tasks.get(id);
    if (!task) return;
    const positionEdit = { id, key: 'position', value: position } as const;
    if (columns.groupBy(task) === groupId) return updateTasks([positionEdit]);

    const now = Date.now();
    const day = columns.getDueDate(groupId);
    const targetDueDate =
      day === null ? null : Math.max(task.dueDate ? setHourOf(day, task.dueDate) : day, now);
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
        adding={columns}
        onItemReposition={reposition}
        now={today}
        filterNow={NO_DUE_DATE}
        hasBreadcrumbs
      />
      <RecurrentTaskDueDateChangeConfirmModal
        isVisible={pendingMove !== null}
        onCancel={() => setPendingMove(null)}
        onSubmit={(changeOption) => {
          if (pendingMove) repositionRecurringTask({ ...pendingMove, changeOption, now: Date.now() });
          setPendingMove(null);
        }}
      />
    </>
  );
}
