import { useDraggable } from '@dnd-kit/core';
import { memo } from 'react';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import { classNames } from '../../../kit/utils/classNames';
import { TaskItem, type TaskItemProps } from '../../../widgets/taskRow/TaskItem';
import type { TaskDragData } from '../drag/TaskDragArea';
import { getRowStyle } from './TaskRows';
import './TaskListRow.css';

interface TaskListRowProps extends TaskItemProps {
  rowKey: string;
  groupCid: TaskGroupCid;
  /** The row index across all groups of the column. */
  row: number;
  /** The first task of a group has no divider above it. */
  isFirst: boolean;
  dragDisabled: boolean;
}

/** Positions a task in the list. A change of `row` doesn't re-render the task itself. */
export const TaskListRow = memo(function TaskListRow({ row, isFirst, ...props }: TaskListRowProps) {
  return (
    <li
      className={classNames(
        'TaskListRow',
        isFirst && 'TaskListRow--isFirst',
        (props.isSelected || props.isBlank) && 'TaskListRow--isFilled',
      )}
      style={getRowStyle(row)}
      data-row={row}
      data-item-id={props.task.id}
    >
      <DraggableTask {...props} />
    </li>
  );
});

const DraggableTask = memo(function DraggableTask({
  rowKey,
  groupCid,
  dragDisabled,
  ...itemProps
}: Omit<TaskListRowProps, 'row' | 'isFirst'>) {
  const { task } = itemProps;
  const { setNodeRef, listeners } = useDraggable({
    id: rowKey,
    data: { task, groupCid } satisfies TaskDragData,
    disabled: dragDisabled || task.status !== TaskStatus.UNCHECKED,
  });
  return (
    <div {...listeners} ref={setNodeRef} className="TaskListRow__handle">
      <TaskItem {...itemProps} />
    </div>
  );
});
