import { useDraggable } from '@dnd-kit/core';
import { memo } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import { useSyncQueryModelById } from '../../data/hooks/useSyncQueryModelById';
import type { TaskGroupCid } from '../../data/tasks/TaskGroup';
import { classNames } from '../../kit/fields/classNames';
import type { TaskDragData } from '../drag/TaskDragArea';
import { TaskItem, type TaskItemProps } from '../row/TaskItem';
import { TASK_ROW_HEIGHT } from './TaskRows';
import './TaskListRow.css';

interface TaskListRowProps extends Omit<TaskItemProps, 'task'> {
  taskId: string;
  groupCid: TaskGroupCid;
  /** Counted from the top of the view. */
  row: number;
  /** The first one below a title has no line above it. */
  isFirst: boolean;
  dragDisabled: boolean;
  /** Its place stays empty: the task hangs on the pointer. */
  isBlank: boolean;
}

/** A task in its place. It follows its own record, so that a change of one task draws one row. */
export const TaskListRow = memo(function TaskListRow({
  taskId,
  groupCid,
  row,
  isFirst,
  dragDisabled,
  isBlank,
  ...itemProps
}: TaskListRowProps) {
  const task = useSyncQueryModelById('task', taskId);
  const data = task && ({ task, groupCid } satisfies TaskDragData);
  const { setNodeRef, listeners } = useDraggable({
    // A task with two labels stands in two groups.
    id: `${groupCid}:${taskId}`,
    data: data ?? {},
    disabled: dragDisabled || task?.status !== TaskStatus.UNCHECKED,
  });
  if (!task) return null;
  return (
    <li
      ref={setNodeRef}
      className={classNames(
        'TaskListRow',
        isFirst && 'TaskListRow--isFirst',
        isBlank && 'TaskListRow--isBlank',
      )}
      style={{ transform: `translateY(${row * TASK_ROW_HEIGHT}px)` }}
      data-row={row}
      {...listeners}
    >
      <TaskItem {...itemProps} task={task} />
    </li>
  );
});
