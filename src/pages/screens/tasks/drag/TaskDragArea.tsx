import { DndContext, type DragStartEvent, type Modifier, useSensors } from '@dnd-kit/core';
import { clamp } from 'es-toolkit';
import { type ReactNode, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import { useLatest } from '../../../kit/hooks/useLatest';
import { DragLayer } from '../../../kit/overlays/DragLayer';
import { SILENT_DRAG, usePointerSensor } from '../../../kit/utils/dragDefaults';
import { findTaskDropTarget, type OutsideTaskTarget } from '../../../widgets/taskRow/taskDropTarget';
import type { TasksView } from '../view/useTasksView';
import { type MovedTask, type TaskDrag, type TaskDragColumn, TaskDragContext } from './TaskDragContext';
import { TaskItemDragLayerContent } from './TaskItemDragLayerContent';

/** The data that a row attaches to its drag. */
export interface TaskDragData {
  readonly task: TaskRecord;
  readonly groupCid: TaskGroupCid;
}

interface TaskDragAreaProps {
  tasksView: Pick<TasksView, 'isBatchMode' | 'batchSelections' | 'selectTask' | 'onTaskDragEnd'>;
  children: ReactNode;
}

const DRAG_OVER_ATTRIBUTE = 'data-is-dnd-over';
const NO_TARGETS = () => [];
/** Scrolls only very close to an edge, so that the first and last visible rows remain drop targets. */
const AUTO_SCROLL = { threshold: { x: 0.08, y: 0.08 }, layoutShiftCompensation: false };
/**
 * A row is wider than the sidebar, so its title would leave the window when it is dragged over the sidebar.
 */
const KEEP_IN_WINDOW: Modifier[] = [
  ({ transform, draggingNodeRect: row }) =>
    row ? { ...transform, x: clamp(transform.x, -row.left, window.innerWidth - row.right) } : transform,
];

/** Lets the user drag tasks between the groups inside this area, and onto drop targets outside it. */
export function TaskDragArea({
  tasksView: { isBatchMode, batchSelections, selectTask: onSelectTask, onTaskDragEnd: onDragEnd },
  children,
}: TaskDragAreaProps) {
  const sensors = useSensors(usePointerSensor());
  const [drag, setDrag] = useState<TaskDrag | null>(null);
  const [isOutside, setIsOutside] = useState(false);
  const columns = useRef(new Set<TaskDragColumn>());
  const column = useRef<TaskDragColumn>(undefined);
  const outside = useRef<OutsideTaskTarget>(undefined);
  const movedTask = useRef<MovedTask>(undefined);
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
      marked?.removeAttribute(DRAG_OVER_ATTRIBUTE);
      element?.setAttribute(DRAG_OVER_ATTRIBUTE, 'true');
      marked = element;
    };
    const updateDropTarget = () => {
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
      updateDropTarget();
    };
    window.addEventListener('pointermove', move, { capture: true, signal });
    // Auto-scrolling changes the row under the pointer even when the pointer doesn't move.
    window.addEventListener('scroll', updateDropTarget, { capture: true, passive: true, signal });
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

  const context = useMemo(() => ({ drag, movedTask, registerColumn }), [drag, registerColumn]);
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
        <DragLayer className="TaskItemDragLayer" modifiers={KEEP_IN_WINDOW}>
          {drag && (
            <TaskItemDragLayerContent task={drag.task} selectedCount={selectedCount} isShifted={isOutside} />
          )}
        </DragLayer>
      </DndContext>
    </TaskDragContext>
  );
}
