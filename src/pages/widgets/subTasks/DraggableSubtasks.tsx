/*
 * Renders sortable rows and reports a drop as the dragged task's ID and the index of the row it
 * landed on. The rows come in as children, while `tasks` supplies their order and the content of
 * the lifted copy, so both must list the same tasks in the same order.
 */
import { closestCenter, useDndContext } from '@dnd-kit/core';
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable';
import type { ReactNode } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { DragArea } from '../../kit/drag/DragArea';
import { DragLayer } from '../../kit/drag/DragLayer';
import { DraggedSubTask } from './DraggedSubTask';

interface DraggableSubtasksProps {
  tasks: readonly TaskRecord[];
  /**
   * `targetIndex` is a position in `tasks` as it was before the move.
   */
  handleDragEnd: (activeId: string, targetIndex: number) => void;
  children: ReactNode;
}

/** Lets the user reorder the child rows by dragging. */
export function DraggableSubtasks({ tasks, handleDragEnd, children }: DraggableSubtasksProps) {
  const ids = tasks.map(({ id }) => id);
  return (
    <DragArea
      collisionDetection={closestCenter}
      onDragEnd={({ active, over }) => over && handleDragEnd(String(active.id), ids.indexOf(String(over.id)))}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        {children}
      </SortableContext>
      <SubTaskDragOverlay tasks={tasks} />
    </DragArea>
  );
}

/**
 * A component of its own, because `useDndContext` has to be called below the drag area to see its
 * state.
 */
function SubTaskDragOverlay({ tasks }: Pick<DraggableSubtasksProps, 'tasks'>) {
  const { active } = useDndContext();
  const task = tasks.find(({ id }) => id === active?.id);
  const isChecked = task?.status === TaskStatus.CHECKED;
  return <DragLayer>{task && <DraggedSubTask title={task.title} isChecked={isChecked} />}</DragLayer>;
}
