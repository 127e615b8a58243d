import { closestCenter, DndContext, useDndContext, useSensors } from '@dnd-kit/core';
import { SortableContext, verticalListSortingStrategy } from '@dnd-kit/sortable';
import type { ReactNode } from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { DragLayer } from '../../kit/overlays/DragLayer';
import {
  PANE_AUTO_SCROLL,
  SILENT_DRAG,
  useEscapeCancelsOnlyDrag,
  usePointerSensor,
} from '../../kit/utils/dragDefaults';
import { DraggedSubTask } from './DraggedSubTask';

interface DraggableSubtasksProps {
  tasks: readonly TaskRecord[];
  handleDragEnd: (activeId: string, targetIndex: number) => void;
  children: ReactNode;
}

/** Lets the user reorder the child rows by dragging. */
export function DraggableSubtasks({ tasks, handleDragEnd, children }: DraggableSubtasksProps) {
  const ids = tasks.map(({ id }) => id);
  return (
    <DndContext
      sensors={useSensors(usePointerSensor())}
      collisionDetection={closestCenter}
      accessibility={SILENT_DRAG}
      autoScroll={PANE_AUTO_SCROLL}
      onDragEnd={({ active, over }) => over && handleDragEnd(String(active.id), ids.indexOf(String(over.id)))}
    >
      <SortableContext items={ids} strategy={verticalListSortingStrategy}>
        {children}
      </SortableContext>
      <SubTaskDragOverlay tasks={tasks} />
    </DndContext>
  );
}

function SubTaskDragOverlay({ tasks }: Pick<DraggableSubtasksProps, 'tasks'>) {
  const { active } = useDndContext();
  const task = tasks.find(({ id }) => id === active?.id);
  const isChecked = task?.status === TaskStatus.CHECKED;

  useEscapeCancelsOnlyDrag(active !== null);

  return <DragLayer>{task && <DraggedSubTask title={task.title} isChecked={isChecked} />}</DragLayer>;
}
