import { range } from 'es-toolkit';
import { type ReactNode, useContext, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react';
import type { TaskStatus } from '../../../../model/enums/TaskStatus';
import {
  findTaskGroup,
  type TaskGroups as Groups,
  type TaskGroupCid,
} from '../../../data/taskGroups/TaskGroup';
import { SCROLLABLE_CONTAINER_CLASSNAME } from '../../../kit/drag/scrollNearEdges';
import { useLatest } from '../../../kit/hooks/useLatest';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import { markRowPositions } from '../../../kit/lists/markRowPositions';
import { classNames } from '../../../kit/utils/classNames';
import type { TaskDragEndEvent, TaskStatusChange } from '../../../widgets/taskRow/taskDropTarget';
import { type TaskDrag, TaskDragContext } from '../drag/TaskDragContext';
import { getPlaceAtRow, moveTaskInGroups } from '../drag/TaskPlace';
import { TaskListRow } from './TaskListRow';
import { TaskListTitle } from './TaskListTitle';
import { getRowKey, getRowStyle, TASK_ROW_HEIGHT, TaskRows } from './TaskRows';
import { useGlidingRows } from './useGlidingRows';
import { useHeldGroups } from './useHeldGroups';
import { useRowFocus } from './useRowFocus';
import { useVisibleRows } from './useVisibleRows';
import './TaskGroups.css';

interface TaskGroupsProps {
  /** Distinguishes the columns of one view. */
  columnId?: string | undefined;
  groups: Groups;
  /** All groups of the view, including those shown in other columns. */
  activeGroups: Groups;
  now: number;
  isBatchMode: boolean;
  isCategoryNameVisible: boolean;
  /** The highlighted tasks: the task shown in the pane, or the batch selection. */
  selectedTasks: ReadonlySet<string>;
  /** This task is scrolled into view whenever the ID changes. */
  openedTaskId: string | undefined;
  /** The rows around this task are rendered in advance, so that the list can scroll there without a delay. */
  expectedTaskId?: string | undefined;
  /** Group titles are otherwise shown only when there are several groups. */
  isTitleVisibleForSingleGroup: boolean;
  canGroupsCollapse?: boolean | undefined;
  dragDisabled?: boolean | undefined;
  onSelectTask: (taskId: string) => void;
  /**
   * Called when an arrow key, Page Up/Down, Home or End moves the focus to a task, or when the opened task is removed
   * and the focus goes to the next one.
   */
  onArrowToTask?: ((taskId: string) => void) | undefined;
  onStatusChange: TaskStatusChange;
  /** Called when a task is moved with the keyboard. `TaskDragArea` handles pointer drags. */
  onDragEnd: (event: TaskDragEndEvent) => void;
  /** Shown instead of the rows when every group is empty. */
  emptyElement?: ReactNode;
  /** Shown below the scroll container. */
  bottomStickyElement: ReactNode;
}

/** A virtualised column of task groups. */
export function TaskGroups({
  columnId = 'all',
  groups,
  activeGroups,
  now,
  isBatchMode,
  isCategoryNameVisible,
  selectedTasks,
  openedTaskId,
  expectedTaskId,
  isTitleVisibleForSingleGroup,
  canGroupsCollapse = false,
  dragDisabled = false,
  onSelectTask,
  onArrowToTask,
  onStatusChange,
  onDragEnd,
  emptyElement,
  bottomStickyElement,
}: TaskGroupsProps) {
  const { drag, registerColumn } = useContext(TaskDragContext);
  const [collapsed, setCollapsed] = useState<ReadonlySet<TaskGroupCid>>(() => new Set());
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const [list, setList] = useState<HTMLElement | null>(null);
  /** The task that was last checked or unchecked stays rendered while it animates to its new row. */
  const [toggledId, setToggledId] = useState<string>();

  const hasTitles = isTitleVisibleForSingleGroup || groups.length > 1;
  const { shown, listProps } = useHeldGroups(groups, !!drag);
  const rows = useMemo(
    () => createRows(shown, activeGroups, { hasTitles, collapsed, drag }),
    [shown, activeGroups, hasTitles, collapsed, drag],
  );
  const latestRows = useLatest(rows);
  const { first, size, overscan, reveal } = useVisibleRows(scroller, columnId);
  useGlidingRows(list, rows, { first, size });

  const toggle = useStableCallback((cid: TaskGroupCid) => {
    const next = new Set(collapsed);
    if (!next.delete(cid)) next.add(cid);
    setCollapsed(next);
  });
  const expand = useStableCallback((cid: TaskGroupCid) => {
    if (collapsed.has(cid)) toggle(cid);
  });
  const move = (event: TaskDragEndEvent) => {
    if (event.type === 'TASK_REPOSITION') expand(event.targetGroupCid);
    onDragEnd(event);
  };
  /** The task that the user is opening from this list. */
  const openingId = useRef<string>(undefined);
  const openWith = (open: (taskId: string) => void) => (taskId: string) => {
    if (!isBatchMode && taskId !== openedTaskId) openingId.current = taskId;
    open(taskId);
  };
  const select = useStableCallback(openWith(onSelectTask));
  const { currentRow, focusProps } = useRowFocus({
    scroller,
    rows,
    visibleRowCount: size,
    reveal,
    canFocusTitles: canGroupsCollapse,
    selectedTasks,
    activeGroups,
    onMove: dragDisabled || isBatchMode ? undefined : move,
    onArrowTo: onArrowToTask && openWith(onArrowToTask),
  });
  const changeStatus = useStableCallback((taskId: string, status: TaskStatus) => {
    setToggledId(taskId);
    onStatusChange(taskId, status);
  });

  // When an edit moves the opened task to another group, the list scrolls to keep it visible.
  const openedGroupCid = useMemo(
    () => groups.find(([, tasks]) => tasks.some(({ id }) => id === openedTaskId))?.[0].cid,
    [groups, openedTaskId],
  );
  useLayoutEffect(() => {
    // The row was in view when the user chose it. If the task has been checked since, its row is at the end.
    const isOpenedHere = openedTaskId === openingId.current;
    if (isOpenedHere) openingId.current = undefined;
    const row = latestRows.current.indexOf(openedTaskId, openedGroupCid);
    // A task with several labels has several rows. Don't scroll away from the row that was clicked.
    const isRowFocused = scroller?.querySelector('[aria-current]:focus');
    if (row !== -1 && !isRowFocused && !isOpenedHere) reveal(row);
  }, [openedTaskId, openedGroupCid, scroller, latestRows, reveal]);

  useEffect(() => {
    if (!scroller) return;
    return registerColumn({
      element: scroller,
      findPlace(clientY, current) {
        const top = scroller.getBoundingClientRect().top - scroller.scrollTop;
        const row = Math.floor((clientY - top) / TASK_ROW_HEIGHT);
        // A batch selection can be dropped on a group, but not between its tasks.
        if (current.isBatch && latestRows.current.at(row)?.task) return undefined;
        return getPlaceAtRow(latestRows.current, row, current.task.id);
      },
      onDrop: ({ groupCid }) => expand(groupCid),
    });
  }, [scroller, registerColumn, latestRows, expand]);

  // Rows that are dragged, animating or focused stay mounted outside the viewport.
  const draggedId = drag?.task.id;
  const keptRows = useMemo(
    () => [rows.indexOf(draggedId), rows.indexOf(toggledId)],
    [rows, draggedId, toggledId],
  );
  // The first and the last row can both be partly visible, which takes one row more than `size`.
  const nearViewport = range(first - overscan, first + size + Math.max(overscan, 1));
  const expectedRow = useMemo(() => rows.indexOf(expectedTaskId), [rows, expectedTaskId]);
  // `reveal` scrolls just far enough, so a row from below appears at the bottom.
  const expectedFirst = expectedRow < first ? expectedRow - 2 : expectedRow - size;
  const expectedRows = expectedRow === -1 ? [] : range(expectedFirst, expectedFirst + size + 2);
  const renderedRows = [...new Set([...nearViewport, ...expectedRows, ...keptRows, currentRow])].sort(
    (a, b) => a - b,
  );
  const canFocus = (row: number) => canGroupsCollapse || rows.at(row)?.task !== undefined;
  const isCurrentVisible = currentRow >= first && currentRow <= first + size;
  const tabStop = isCurrentVisible && canFocus(currentRow) ? currentRow : [first, first + 1].find(canFocus);

  const renderRow = (row: number) => {
    const found = rows.at(row);
    if (!found) return null;
    const { group, index, task } = found;
    const { cid } = group[0];
    const key = getRowKey(found);
    if (!task) {
      return (
        <li key={key} style={getRowStyle(row)} data-row={row}>
          <TaskListTitle
            group={findTaskGroup(groups, cid) ?? group}
            isCollapsed={collapsed.has(cid)}
            isOver={drag?.place?.groupCid === cid && drag.isBatch}
            isTabStop={row === tabStop}
            onToggle={canGroupsCollapse ? toggle : undefined}
          />
        </li>
      );
    }
    const isSelected = selectedTasks.has(task.id);
    return (
      <TaskListRow
        key={key}
        rowKey={key}
        task={task}
        groupCid={cid}
        row={row}
        now={now}
        isFirst={index === 0}
        isBlank={task.id === draggedId || (isSelected && drag?.isBatch === true)}
        isSelected={isSelected}
        isTabStop={row === tabStop}
        isBatchMode={isBatchMode}
        isCategoryNameVisible={isCategoryNameVisible}
        dragDisabled={dragDisabled}
        onSelect={select}
        onStatusChange={changeStatus}
      />
    );
  };

  useLayoutEffect(() => markRowPositions(list, rows.count, ({ dataset }) => Number(dataset.row)));

  const isEmpty = groups.every(([, tasks]) => tasks.length === 0);
  return (
    <div className={classNames('TaskGroups', !hasTitles && 'TaskGroups--hasNoTitles')}>
      <div
        ref={setScroller}
        className={`TaskGroups__scroll ${SCROLLABLE_CONTAINER_CLASSNAME}`}
        {...listProps}
        {...focusProps}
      >
        {(isEmpty && emptyElement) || (
          <ul
            ref={setList}
            className={classNames('TaskGroups__content', !!drag && 'TaskGroups__content--isInDrag')}
            style={{ blockSize: rows.count * TASK_ROW_HEIGHT }}
          >
            {renderedRows.map(renderRow)}
          </ul>
        )}
      </div>
      <div className="TaskGroups__fade" />
      {bottomStickyElement}
    </div>
  );
}

interface RowsOptions {
  hasTitles: boolean;
  collapsed: ReadonlySet<TaskGroupCid>;
  drag: TaskDrag | null;
}

/** During a drag, returns the rows as they would be if the task were dropped now. */
function createRows(
  groups: Groups,
  activeGroups: Groups,
  { hasTitles, collapsed, drag }: RowsOptions,
): TaskRows {
  if (!drag?.place || drag.isBatch) return new TaskRows(groups, { hasTitles, collapsed });
  const { task, sourceGroupCid, place: target } = drag;
  const moved = moveTaskInGroups(activeGroups, { taskId: task.id, sourceGroupCid, target });
  // A collapsed target group expands to show only the dragged task.
  const stillCollapsed = new Set(collapsed);
  const isTargetCollapsed = stillCollapsed.delete(target.groupCid);
  const shown = groups.map(([meta, tasks]): Groups[number] =>
    isTargetCollapsed && meta.cid === target.groupCid
      ? [meta, [task]]
      : (findTaskGroup(moved, meta.cid) ?? [meta, tasks]),
  );
  return new TaskRows(shown, { hasTitles, collapsed: stillCollapsed });
}
