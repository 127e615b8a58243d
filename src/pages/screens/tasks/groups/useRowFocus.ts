import { isEqual } from 'es-toolkit';
import {
  type FocusEvent,
  type KeyboardEvent,
  useContext,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import {
  findTaskGroup,
  getTaskGroupTitle,
  type TaskGroupCid,
  type TaskGroups,
} from '../../../data/taskGroups/TaskGroup';
import { announce } from '../../../kit/utils/announce';
import type { TaskDragEndEvent } from '../../../widgets/taskRow/taskDropTarget';
import { TaskDragContext } from '../drag/TaskDragContext';
import { getAdjacentPlace } from '../drag/TaskPlace';
import type { TaskRows } from './TaskRows';

interface Options {
  scroller: HTMLElement | null;
  rows: TaskRows;
  visibleRowCount: number;
  reveal: (row: number) => void;
  canFocusTitles: boolean;
  /** The highlighted tasks, which include the one in the pane. */
  selectedTasks: ReadonlySet<string>;
  /** All groups of the view, including those shown in other columns. */
  activeGroups: TaskGroups;
  /** Undefined when tasks can't be moved. */
  onMove: ((event: TaskDragEndEvent) => void) | undefined;
  /** Called when a key moves the focus to a task, or when the focus leaves an opened task that was removed. */
  onArrowTo: ((taskId: string) => void) | undefined;
}

interface Current {
  readonly row: number;
  readonly cid: TaskGroupCid;
  /** Undefined for a title row. */
  readonly taskId: string | undefined;
  /** The status that the task had when it came to this row. A clicked task changes first and moves later. */
  readonly status: TaskStatus | undefined;
  readonly isSelected: boolean;
}

/** Moves the focus between rows with the arrow keys, Page Up/Down, Home and End. Alt+arrow moves the task. */
export function useRowFocus({
  scroller,
  rows,
  visibleRowCount,
  reveal,
  canFocusTitles,
  selectedTasks,
  activeGroups,
  onMove,
  onArrowTo,
}: Options) {
  const i18n = useI18n();
  const { movedTask } = useContext(TaskDragContext);
  const [current, setCurrent] = useState<Current>();
  /** Tracked here because a focused element that is removed from the DOM reports no blur event. */
  const hasFocus = useRef(false);
  const isFocusPending = useRef(false);

  // The current row follows its task. If the task was removed, or checking it moved it out of the viewport,
  // the row that took its place becomes current.
  const currentRow = useMemo(() => {
    if (!current) return -1;
    const { row, cid, taskId } = current;
    const found = [rows.indexOf(taskId, cid), rows.indexOf(taskId)].find((index) => index !== -1);
    const isCheckedOutOfView =
      found !== undefined &&
      rows.at(found)?.task?.status !== current.status &&
      Math.abs(found - row) >= visibleRowCount;
    return found === undefined || isCheckedOutOfView ? Math.min(row, rows.count - 1) : found;
  }, [rows, current, visibleRowCount]);

  const makeCurrent = (row: number) => {
    const found = rows.at(row);
    if (!found) return;
    const { group, task } = found;
    const isSelected = task !== undefined && selectedTasks.has(task.id);
    const isUnmoved = current?.row === row && current.taskId === task?.id;
    const status = isUnmoved ? current?.status : task?.status;
    const next = { row, cid: group[0].cid, taskId: task?.id, status, isSelected };
    if (!isEqual(next, current)) setCurrent(next);
  };

  useLayoutEffect(() => {
    const movedRow = rows.indexOf(movedTask.current?.taskId, movedTask.current?.groupCid);
    const row = movedRow === -1 ? currentRow : movedRow;
    const isRequested = movedRow !== -1 || isFocusPending.current;
    const active = document.activeElement;
    const focusedRow = active && scroller?.contains(active) ? getRowNumber(active) : -1;
    const isFocusMisplaced =
      hasFocus.current && (active === document.body || (focusedRow !== -1 && focusedRow !== row));
    if (!scroller || row === -1) return;
    makeCurrent(row);
    const isOpenedTaskRemoved = current?.isSelected && rows.indexOf(current.taskId) === -1;
    const successor = rows.at(row)?.task;
    if (hasFocus.current && isOpenedTaskRemoved && successor) onArrowTo?.(successor.id);
    if (!isRequested && !isFocusMisplaced) return;
    if (movedRow !== -1) movedTask.current = undefined;
    const element = scroller.querySelector<HTMLElement>(`[data-row="${row}"] [data-row-focus]`);
    // A row outside the viewport is only rendered once it is current, so try again after the next render.
    isFocusPending.current = !element && row !== currentRow;
    if (isRequested) reveal(row);
    element?.focus({ preventScroll: true });
  });

  const move = (row: number, step: 1 | -1, isAcross: boolean) => {
    const { group, index = 0, task } = rows.at(row) ?? {};
    if (!onMove || !group || task?.status !== TaskStatus.UNCHECKED) return;
    const sourceGroupCid = group[0].cid;
    const place = getAdjacentPlace(activeGroups, { groupCid: sourceGroupCid, index }, step, isAcross);
    if (!place) return;
    const { groupCid: targetGroupCid, index: sourceIndexInTarget } = place;
    movedTask.current = { taskId: task.id, groupCid: targetGroupCid };
    onMove({
      type: 'TASK_REPOSITION',
      sourceTask: task,
      sourceGroupCid,
      targetGroupCid,
      sourceIndexInTarget,
    });
    const target = findTaskGroup(activeGroups, targetGroupCid);
    if (target) announce(`${getTaskGroupTitle(target[0], i18n)}: ${sourceIndexInTarget + 1}`);
  };

  const onKeyDown = (event: KeyboardEvent) => {
    const row = getRowNumber(event.target);
    if (row === -1 || event.ctrlKey || event.metaKey || event.shiftKey) return;
    if (event.altKey) {
      const forward = event.currentTarget.matches(':dir(rtl)') ? 'ArrowLeft' : 'ArrowRight';
      if (!event.key.startsWith('Arrow')) return;
      event.preventDefault();
      const isAcross = event.key === 'ArrowLeft' || event.key === 'ArrowRight';
      move(row, event.key === 'ArrowDown' || event.key === forward ? 1 : -1, isAcross);
      return;
    }
    const page = visibleRowCount - 1;
    const steps = { ArrowUp: -1, ArrowDown: 1, PageUp: -page, PageDown: page, Home: -row, End: rows.count };
    if (!Object.hasOwn(steps, event.key)) return;
    event.preventDefault();
    // Titles are unfocusable only in single-group columns, where the title is the first row.
    const start = rows.at(0)?.task || canFocusTitles ? 0 : 1;
    const target = Math.max(start, Math.min(row + steps[event.key as keyof typeof steps], rows.count - 1));
    if (target === row) return;
    isFocusPending.current = true;
    flushSync(() => makeCurrent(target));
    const task = rows.at(target)?.task;
    if (task) onArrowTo?.(task.id);
  };

  return {
    /** -1 until a row has had the focus. */
    currentRow,
    focusProps: {
      onKeyDown,
      onFocus(event: FocusEvent) {
        // Focus in a row's menu or dialog counts as the list's, so that the list takes the focus back when
        // the row is removed together with them.
        hasFocus.current = true;
        makeCurrent(getRowNumber(event.target));
      },
      onBlur() {
        hasFocus.current = false;
      },
    },
  };
}

/**
 * Returns -1 outside the rows, which includes a row's menus and dialogs: their events bubble to the list too.
 */
function getRowNumber(target: EventTarget): number {
  const row = target instanceof Element ? target.closest<HTMLElement>('[data-row]') : null;
  return Number(row?.dataset.row ?? -1);
}
