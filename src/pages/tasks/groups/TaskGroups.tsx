/*
 * Flattens the groups into numbered rows of equal height, titles included, and draws those the
 * virtualizer asks for. The row number ties everything together: it gives a title its offset,
 * stands in `data-row` for focus and keys, and is what a pointer's height is turned into during a
 * drag. A drag under way changes only the groups that are shown, not those passed in. Moves by key
 * leave through `onDragEnd`, as events of the same kind as a drop.
 */
import { defaultRangeExtractor, type Range, useVirtualizer } from '@tanstack/react-virtual';
import {
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
  useContext,
  useEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskGroups as Groups, TaskGroup, TaskGroupCid } from '../../data/tasks/TaskGroup';
import { useLatest } from '../../kit/hooks/useLatest';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { type TaskDrag, TaskDragContext } from '../drag/TaskDragContext';
import { getPlaceAtRow, moveTaskInGroups, type TaskPlace } from '../drag/TaskPlace';
import type { TaskDragEndEvent } from '../drag/taskDropTarget';
import type { TaskItemProps } from '../row/TaskItem';
import { TaskGroupsEmpty } from './TaskGroupsEmpty';
import { TaskListRow } from './TaskListRow';
import { TaskListTitle } from './TaskListTitle';
import { TASK_ROW_HEIGHT, type TaskRow, TaskRows } from './TaskRows';
import './TaskGroups.css';

/** Rows drawn above and below the visible ones. */
const OVERSCAN = 6;

interface TaskGroupsProps
  extends Pick<TaskItemProps, 'isBatchMode' | 'isCategoryNameVisible' | 'now' | 'onStatusChange'> {
  groups: Groups;
  /** The opened task, or those of the selection. */
  selectedTasks: ReadonlySet<string>;
  /** A single group usually needs no title. */
  isTitleVisibleForSingleGroup: boolean;
  canGroupsCollapse: boolean;
  dragDisabled: boolean;
  onSelectTask: (taskId: string) => void;
  /** For the keys that move a task. */
  onDragEnd: (event: TaskDragEndEvent) => void;
  /** Stays below what scrolls. */
  bottomStickyElement: ReactNode;
}

/**
 * Names a row by group and task, because its number shifts whenever something above it changes.
 */
interface RowId {
  readonly cid: TaskGroupCid;
  readonly taskId: string;
}

/** The groups of a view in one column. Draws only the rows in sight, however many there are. */
export function TaskGroups({
  groups,
  selectedTasks,
  isTitleVisibleForSingleGroup,
  canGroupsCollapse,
  dragDisabled,
  onSelectTask,
  onDragEnd,
  bottomStickyElement,
  ...itemProps
}: TaskGroupsProps) {
  const { drag, registerColumn } = useContext(TaskDragContext);
  const [collapsed, setCollapsed] = useState<ReadonlySet<TaskGroupCid>>(() => new Set());
  // State and not a ref: the virtualizer and the effect that registers the column have to run
  // again once the element exists.
  const [scroller, setScroller] = useState<HTMLElement | null>(null);
  const content = useRef<HTMLDivElement>(null);
  // A ref, since a change of focus needs no new render; `rangeExtractor` reads it when the range
  // is next worked out.
  const focused = useRef<RowId>(null);

  const hasTitles = isTitleVisibleForSingleGroup || groups.length > 1;
  const shownGroups = useMemo(() => (drag ? previewDrag(groups, drag) : groups), [groups, drag]);
  const rows = useMemo(
    () => new TaskRows(shownGroups, { hasTitles, collapsed }),
    [shownGroups, hasTitles, collapsed],
  );
  // Lets `findPlace` see the current rows without registering the column again at every change.
  const latestRows = useLatest(rows);
  // Its place belongs to the pointer, and the drag would die with the row.
  const blank: RowId | undefined =
    drag && !drag.isBatch ? { cid: drag.sourceGroupCid, taskId: drag.task.id } : undefined;

  const virtualizer = useVirtualizer({
    count: rows.count,
    getScrollElement: () => scroller,
    // Exact, not an estimate: the content's height, the titles' offsets and `findPlace` all
    // multiply or divide by the same constant, so a row of another height would break them
    // together.
    estimateSize: () => TASK_ROW_HEIGHT,
    overscan: OVERSCAN,
    initialRect: { width: 0, height: window.innerHeight },
    // The focused row and the dragged one stay in the document even when scrolled out of sight.
    // Without this, focus would be lost along with its row.
    rangeExtractor: (range) => keepRows(range, [findRow(rows, focused.current), findRow(rows, blank, drag)]),
  });

  const toggle = useStableCallback((cid: TaskGroupCid) => {
    const next = new Set(collapsed);
    // `delete` tells whether the group was collapsed: if so it is now open, otherwise it is added.
    if (!next.delete(cid)) next.add(cid);
    setCollapsed(next);
  });

  useEffect(() => {
    if (!scroller) return;
    // What `registerColumn` returns serves as the effect's cleanup.
    return registerColumn({
      element: scroller,
      findPlace(clientY, current) {
        const top = content.current?.getBoundingClientRect().top ?? 0;
        // The content's top moves up as the list scrolls, so the scroll offset is already counted.
        // If rows were 40 high, a top of -200 and a pointer at 100 would give 300 / 40, which is
        // row 7.
        const row = Math.floor((clientY - top) / TASK_ROW_HEIGHT);
        // A selection goes to a group, not between its tasks.
        if (current.isBatch && (latestRows.current.at(row)?.index ?? -1) >= 0) return undefined;
        return getPlaceAtRow(latestRows.current, row, current.task.id);
      },
      // Opens a collapsed group that got a task, so the task can be seen. For an open group the
      // old set is returned, which spares a render.
      onDrop: ({ groupCid }) =>
        setCollapsed((old) =>
          old.has(groupCid) ? new Set([...old].filter((cid) => cid !== groupCid)) : old,
        ),
    });
  }, [scroller, registerColumn, latestRows]);

  // Focuses only a row that is already drawn, which the overscan provides for a neighbour of a
  // visible one. Past either end no element is found, and the focus stays where it is.
  const focusRow = (row: number) => {
    virtualizer.scrollToIndex(row);
    const element = content.current?.querySelector(`[data-row="${row}"]`);
    element?.querySelector<HTMLElement>('[data-row-focus], .TaskListTitle__button')?.focus();
  };
  const handleFocus = (event: FocusEvent) => {
    const row = rows.at(getRowNumber(event.target));
    focused.current = row?.task ? { cid: row.group[0].cid, taskId: row.task.id } : null;
  };
  const handleKeyDown = (event: KeyboardEvent) => {
    const step = { ArrowUp: -1, ArrowDown: 1 }[event.key];
    const number = getRowNumber(event.target);
    // Leaves other keys, and arrows with Ctrl, Meta or Shift, to the browser. Alt passes, because
    // it turns the step into a move of the task.
    if (!step || number === -1 || event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    const row = rows.at(number);
    if (!event.altKey) focusRow(number + step);
    else if (row && !dragDisabled && !itemProps.isBatchMode) moveByKey(groups, row, step, onDragEnd);
  };

  // Collects the drawn rows by group again. A title of -1 means that the title's row is outside
  // the drawn range or that there are no titles, and then none is drawn.
  const sections = new Map<TaskGroupCid, { group: TaskGroup; title: number; tasks: [number, TaskRow][] }>();
  for (const { index } of virtualizer.getVirtualItems()) {
    const row = rows.at(index);
    if (!row) continue;
    const isBlank = row.task !== undefined && row.task.id === blank?.taskId;
    // The dragged row stays in the section it came from, even while the preview places it in
    // another group. Under another parent React would create it anew.
    const cid = isBlank ? blank.cid : row.group[0].cid;
    const section = sections.get(cid) ?? { group: row.group, title: -1, tasks: [] };
    sections.set(cid, section);
    if (row.index === -1) section.title = index;
    else section.tasks.push([index, row]);
  }

  // Judged by the real groups, not by the preview.
  const isEmpty = groups.every(([, tasks]) => tasks.length === 0);
  return (
    <div className="TaskGroups">
      {/* biome-ignore lint/a11y/noStaticElementInteractions: the keys belong to the rows inside. */}
      <div ref={setScroller} className="TaskGroups__scroll" onFocus={handleFocus} onKeyDown={handleKeyDown}>
        {isEmpty && !drag ? (
          <TaskGroupsEmpty />
        ) : (
          <div
            ref={content}
            className="TaskGroups__content"
            style={{ blockSize: rows.count * TASK_ROW_HEIGHT }}
          >
            {Array.from(sections, ([cid, { group, title, tasks }]) => (
              <section key={cid} className="TaskGroup">
                {title !== -1 && (
                  <div
                    className="TaskGroups__title"
                    style={{ transform: `translateY(${title * TASK_ROW_HEIGHT}px)` }}
                    data-row={title}
                  >
                    <TaskListTitle
                      group={group}
                      isCollapsed={collapsed.has(cid)}
                      onToggle={canGroupsCollapse ? toggle : undefined}
                      isOver={drag?.place?.groupCid === cid && (drag.isBatch || collapsed.has(cid))}
                    />
                  </div>
                )}
                <ul>
                  {/* The dragged row stands last: moving the others in the document would stop them from gliding. */}
                  {sortBlankLast(tasks, blank).map(([row, { index, task }]) => (
                    <TaskListRow
                      key={task?.id}
                      {...itemProps}
                      taskId={task?.id ?? ''}
                      groupCid={cid}
                      row={row}
                      isFirst={index === 0}
                      isBlank={task?.id === blank?.taskId}
                      isSelected={selectedTasks.has(task?.id ?? '')}
                      dragDisabled={dragDisabled}
                      onSelect={onSelectTask}
                    />
                  ))}
                </ul>
              </section>
            ))}
          </div>
        )}
      </div>
      {bottomStickyElement}
    </div>
  );
}

/**
 * Returns the same groups for a selection or while no place is known, so the rows aren't computed
 * again.
 */
function previewDrag(groups: Groups, { isBatch, place, task, sourceGroupCid }: TaskDrag): Groups {
  if (isBatch || !place) return groups;
  return moveTaskInGroups(groups, { taskId: task.id, sourceGroupCid, target: place });
}

/**
 * During a drag the task is looked up in the group where the preview has put it, otherwise in its
 * own.
 */
function findRow(rows: TaskRows, id: RowId | null | undefined, drag?: TaskDrag | null): number {
  if (!id) return -1;
  return rows.indexOf(drag?.place?.groupCid ?? id.cid, id.taskId);
}

/**
 * Adds the kept rows without duplicates and in ascending order: a range of 10, 11, 12 with -1, 3
 * and 11 to keep gives 3, 10, 11, 12.
 */
function keepRows(range: Range, kept: readonly number[]): number[] {
  const found = kept.filter((row) => row !== -1);
  return [...new Set([...defaultRangeExtractor(range), ...found])].sort((a, b) => a - b);
}

/**
 * Gives -1 for a target outside all rows; titles have a number too.
 */
function getRowNumber(target: EventTarget): number {
  const row = target instanceof Element ? target.closest<HTMLElement>('[data-row]') : null;
  return Number(row?.dataset.row ?? -1);
}

/**
 * Changes only the order in the document. Each entry keeps its row number: with row 5 dragged, 4,
 * 5, 6 becomes 4, 6, 5.
 */
function sortBlankLast(tasks: [number, TaskRow][], blank: RowId | undefined): [number, TaskRow][] {
  const isBlank = ([, { task }]: [number, TaskRow]) => task?.id === blank?.taskId;
  return blank ? [...tasks.filter((row) => !isBlank(row)), ...tasks.filter(isBlank)] : tasks;
}

/** One place up or down, and at the end of a group into the next one. */
function moveByKey(
  groups: Groups,
  { group: [{ cid }, tasks], index, task }: TaskRow,
  step: number,
  onDragEnd: (event: TaskDragEndEvent) => void,
): void {
  // Only open tasks move by key. Titles have no task and stop here as well.
  if (task?.status !== TaskStatus.UNCHECKED) return;
  // Only open tasks count, so a step down from the last open one leaves the group instead of going
  // among the others.
  const countOpen = (list: TaskGroup[1]) =>
    list.filter(({ status }) => status === TaskStatus.UNCHECKED).length;
  let target: TaskPlace = { groupCid: cid, index: index + step };
  // With three open tasks, a step down from index 2 gives 3 and leads to index 0 of the next
  // group. A step up from index 0 gives -1 and leads behind the last open task of the group
  // before.
  if (target.index < 0 || target.index >= countOpen(tasks)) {
    const next = groups[groups.findIndex(([meta]) => meta.cid === cid) + step];
    // Above the first group and below the last there is nowhere to go, so the task stays.
    if (!next) return;
    target = { groupCid: next[0].cid, index: step > 0 ? 0 : countOpen(next[1]) };
  }
  onDragEnd({
    type: 'TASK_REPOSITION',
    sourceTask: task,
    sourceGroupCid: cid,
    targetGroupCid: target.groupCid,
    sourceIndexInTarget: target.index,
  });
}
