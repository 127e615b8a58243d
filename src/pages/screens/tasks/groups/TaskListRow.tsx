import { useDraggable } from '@dnd-kit/core';
import { memo, type PointerEvent } from 'react';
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
  /** Counted from the top of the view. */
  row: number;
  /** The first one below a title has no line above it. */
  isFirst: boolean;
  dragDisabled: boolean;
}

/** A task in its place in the list. Moving to another place draws nothing inside it again. */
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
  const press = (event: PointerEvent) => {
    // Presses in the row's menu come here too.
    if (event.currentTarget.contains(event.target as Node)) listeners?.onPointerDown?.(event);
  };
  return (
    <div ref={setNodeRef} className="TaskListRow__handle" onPointerDown={press}>
      <TaskItem {...itemProps} />
    </div>
  );
});
