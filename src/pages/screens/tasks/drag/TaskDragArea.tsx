/*
 * Tracks a task drag from start to drop and tells the rows, through a context, where the task
 * would land. Each pointer position is resolved to either a target outside the area or a place in
 * a registered column, and the outside target wins. What must be rendered is kept in state, while
 * the current column and the outside target sit in refs that the drop reads. The drop then reports
 * one event to the view, or none if the pointer was over neither.
 */
import type { DragStartEvent, Modifier } from '@dnd-kit/core';
import { clamp } from 'es-toolkit';
import { type ReactNode, useCallback, useMemo, useRef, useState } from 'react';
import type { TaskRecord } from '../../../../model/records/TaskRecord';
import type { TaskGroupCid } from '../../../data/taskGroups/TaskGroup';
import { DragArea } from '../../../kit/drag/DragArea';
import { DragLayer } from '../../../kit/drag/DragLayer';
import { findUnderPointer, type Point } from '../../../kit/drag/findUnderPointer';
import { useUnmount } from '../../../kit/hooks/useUnmount';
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
  const [drag, setDrag] = useState<TaskDrag | null>(null);
  const [isOutside, setIsOutside] = useState(false);
  // Columns add themselves here. The set is a ref because registering one needs no new render.
  const columns = useRef(new Set<TaskDragColumn>());
  const column = useRef<TaskDragColumn>(undefined);
  const outside = useRef<OutsideTaskTarget>(undefined);
  const movedTask = useRef<MovedTask>(undefined);

  // Keeps its identity between renders, so that columns needn't register again with each pointer
  // move.
  const registerColumn = useCallback((added: TaskDragColumn) => {
    columns.current.add(added);
    return () => void columns.current.delete(added);
  }, []);

  const marked = useRef<Element>(undefined);
  // Sets the attribute directly on the element, because it may belong to a component outside this
  // area. At most one element is marked at a time.
  const mark = (element: Element | undefined) => {
    if (marked.current === element) return;
    marked.current?.removeAttribute(DRAG_OVER_ATTRIBUTE);
    element?.setAttribute(DRAG_OVER_ATTRIBUTE, 'true');
    marked.current = element;
  };
  // Unmounting during a drag would otherwise leave the highlight on an element that lives on.
  useUnmount(() => mark(undefined));
  const updateDropTarget = (point: Point) => {
    if (!drag) return;
    const hit = findUnderPointer(point) ?? null;
    const found = findTaskDropTarget(hit);
    mark(found?.element);
    setIsOutside(found !== undefined);
    outside.current = found?.target;
    column.current = [...columns.current].find(
      ({ element }) =>
        element.contains(hit) ||
        // Over a background picture, the panel has a margin above the rows.
        (hit === element.parentElement && point.y < element.getBoundingClientRect().top),
    );
    // Over an outside target there is no place, so the rows don't offer a position at the same
    // time.
    const place = found ? undefined : column.current?.findPlace(point.y, drag);
    // The pointer moves far more often than the place changes. Going from index 2 to index 2 of
    // the same group ends here, and only a new group or index gives the context a new value.
    if (place?.groupCid === drag.place?.groupCid && place?.index === drag.place?.index) return;
    setDrag({ ...drag, place });
  };

  const start = ({ active }: DragStartEvent) => {
    const { task, groupCid } = active.data.current as TaskDragData;
    // A finished drag leaves its outside target in the ref. Without this reset, a drop before the
    // first pointer update could land on the previous drag's target.
    outside.current = undefined;
    setIsOutside(false);
    // Dragging an unselected row in batch mode selects it first, so that the drop includes the
    // task under the pointer.
    if (isBatchMode && !batchSelections.has(task.id)) onSelectTask(task.id);
    setDrag({ task, sourceGroupCid: groupCid, isBatch: isBatchMode, place: undefined });
  };

  const cancel = () => {
    setDrag(null);
    mark(undefined);
  };
  const drop = () => {
    // Clears the drag before reporting it. That is fine because "drag" is this render's constant
    // and cancel leaves the refs for the target and the column alone.
    cancel();
    if (!drag) return;
    const { task: sourceTask, sourceGroupCid, place } = drag;
    if (outside.current) onDragEnd({ ...outside.current, sourceTask });
    else if (place) {
      // The column learns of the drop before the view does, so it can act before the tasks move.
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

  // Rows get a new context value when the drag changes, but not when only isOutside does.
  // movedTask is a ref and needs no dependency.
  const context = useMemo(() => ({ drag, movedTask, registerColumn }), [drag, registerColumn]);
  // The selection may not contain a task yet that was selected at the start of this drag. Adding
  // it to a set counts it once: with a and b selected, dragging c shows 3 and dragging a shows 2.
  const selectedCount = drag?.isBatch ? new Set(batchSelections).add(drag.task.id).size : 1;
  return (
    <TaskDragContext value={context}>
      <DragArea onDragStart={start} onPoint={updateDropTarget} onDragEnd={drop} onDragCancel={cancel}>
        {children}
        <DragLayer className="TaskItemDragLayer" modifiers={KEEP_IN_WINDOW}>
          {drag && (
            <TaskItemDragLayerContent task={drag.task} selectedCount={selectedCount} isShifted={isOutside} />
          )}
        </DragLayer>
      </DragArea>
    </TaskDragContext>
  );
}
