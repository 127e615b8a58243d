import {
  DndContext,
  DragOverlay,
  type DragStartEvent,
  type Modifier,
  PointerSensor,
  useSensor,
  useSensors,
} from '@dnd-kit/core';
import { clamp } from 'es-toolkit';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import { useLatest } from '../../../kit/hooks/useLatest';
import { Portal, PortalTypes } from '../../../kit/overlays/Portal';
import { SILENT_DRAG, TASK_DROP_ANIMATION } from '../../../kit/utils/dragDefaults';
import { findTaskDropTarget, type OutsideTaskTarget } from '../../../widgets/taskRow/taskDropTarget';
import type { TasksView } from '../view/useTasksView';
import { type FollowedTask, type TaskDrag, type TaskDragColumn, TaskDragContext } from './TaskDragContext';
import { TaskItemDragLayerContent } from './TaskItemDragLayerContent';

/** What a row hands to the drag that starts on it. */
export interface TaskDragData {
  readonly task: TaskRecord;
  readonly groupCid: TaskGroupCid;
}

interface TaskDragAreaProps {
  tasksView: Pick<TasksView, 'isBatchMode' | 'batchSelections' | 'selectTask' | 'onTaskDragEnd'>;
  children: ReactNode;
}

const OVER = 'data-is-dnd-over';
const NO_TARGETS = () => [];
/** Rows are pressed far more often than dragged: a hand that trembles still opens the task. */
const POINTER_OPTIONS = { activationConstraint: { distance: 4 } };
/** Only close to an edge, or the first and last rows in sight could never be aimed at. */
const AUTO_SCROLL = { threshold: { x: 0.08, y: 0.08 }, layoutShiftCompensation: false };
/** A row is wider than the sidebar: over a list there, its title would hang out of the window. */
const KEEP_IN_WINDOW: Modifier[] = [
  ({ transform, draggingNodeRect: row }) =>
    row ? { ...transform, x: clamp(transform.x, -row.left, window.innerWidth - row.right) } : transform,
];

/** Lets tasks be dragged between the groups inside it, and out to whatever takes tasks. */
export function TaskDragArea({
  tasksView: { isBatchMode, batchSelections, selectTask: onSelectTask, onTaskDragEnd: onDragEnd },
  children,
}: TaskDragAreaProps) {
  const sensors = useSensors(useSensor(PointerSensor, POINTER_OPTIONS));
  const [drag, setDrag] = useState<TaskDrag | null>(null);
  const [isOutside, setIsOutside] = useState(false);
  const columns = useRef(new Set<TaskDragColumn>());
  const column = useRef<TaskDragColumn>(undefined);
  const outside = useRef<OutsideTaskTarget>(undefined);
  const followed = useRef<FollowedTask>(undefined);
  const latest = useLatest(drag);

  const registerColumn = useCallback((added: TaskDragColumn) => {
    columns.current.add(added);
    return () => void columns.current.delete(added);
  }, []);

  const isDragging = drag !== null;
  useEffect(() => {
    if (!isDragging) return;
    const controller = new AbortController();
    const { signal } = controller;
    let point = { x: -1, y: -1 };
    let marked: Element | undefined;
    const mark = (element: Element | undefined) => {
      if (marked === element) return;
      marked?.removeAttribute(OVER);
      element?.setAttribute(OVER, 'true');
      marked = element;
    };
    const follow = () => {
      const current = latest.current;
      if (!current) return;
      const hit = document.elementFromPoint(point.x, point.y);
      const found = findTaskDropTarget(hit);
      mark(found?.element);
      setIsOutside(found !== undefined);
      outside.current = found?.target;
      column.current = [...columns.current].find(({ element }) => element.contains(hit));
      const place = found ? undefined : column.current?.findPlace(point.y, current);
      if (place?.groupCid === current.place?.groupCid && place?.index === current.place?.index) return;
      setDrag({ ...current, place });
    };
    const move = ({ clientX: x, clientY: y }: PointerEvent) => {
      point = { x, y };
      follow();
    };
    window.addEventListener('pointermove', move, { capture: true, signal });
    // Near an edge the list scrolls under a pointer that rests.
    window.addEventListener('scroll', follow, { capture: true, passive: true, signal });
    return () => {
      controller.abort();
      mark(undefined);
    };
  }, [isDragging, latest]);

  const start = ({ active }: DragStartEvent) => {
    const { task, groupCid } = active.data.current as TaskDragData;
    outside.current = undefined;
    setIsOutside(false);
    if (isBatchMode && !batchSelections.has(task.id)) onSelectTask(task.id);
    setDrag({ task, sourceGroupCid: groupCid, isBatch: isBatchMode, place: undefined });
  };

  const drop = () => {
    setDrag(null);
    if (!drag) return;
    const { task: sourceTask, sourceGroupCid, place } = drag;
    if (outside.current) onDragEnd({ ...outside.current, sourceTask });
    else if (place) {
      column.current?.onDrop(place);
      onDragEnd({
        type: 'TASK_REPOSITION',
        sourceTask,
        sourceGroupCid,
        targetGroupCid: place.groupCid,
        sourceIndexInTarget: place.index,
      });
    }
  };

  const context = useMemo(() => ({ drag, followed, registerColumn }), [drag, registerColumn]);
  const selectedCount = drag?.isBatch ? new Set(batchSelections).add(drag.task.id).size : 1;
  return (
    <TaskDragContext value={context}>
      <DndContext
        sensors={sensors}
        accessibility={SILENT_DRAG}
        autoScroll={AUTO_SCROLL}
        collisionDetection={NO_TARGETS}
        onDragStart={start}
        onDragEnd={drop}
        onDragCancel={() => setDrag(null)}
      >
        {children}
        <Portal type={PortalTypes.DRAG_LAYER}>
          <DragOverlay
            className="TaskItemDragLayer"
            modifiers={KEEP_IN_WINDOW}
            dropAnimation={TASK_DROP_ANIMATION}
          >
            {drag && (
              <TaskItemDragLayerContent task={drag.task} selectedCount={selectedCount} isAside={isOutside} />
            )}
          </DragOverlay>
        </Portal>
      </DndContext>
    </TaskDragContext>
  );
}
