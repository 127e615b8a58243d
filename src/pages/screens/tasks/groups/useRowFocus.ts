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
import { TaskStatus } from '../../../../model/enums/TaskStatus';
import type { TaskGroupCid, TaskGroups } from '../../../data/taskGroups/TaskGroup';
import type { TaskDragEndEvent } from '../../../widgets/taskRow/taskDropTarget';
import { TaskDragContext } from '../drag/TaskDragContext';
import { getPlaceBeside } from '../drag/TaskPlace';
import type { TaskRows } from './TaskRows';
import { revealRow } from './useVisibleRows';

interface Options {
  scroller: HTMLElement | null;
  rows: TaskRows;
  rowsInSight: number;
  canFocusTitles: boolean;
  /** Also those of the columns beside this one. */
  activeGroups: TaskGroups;
  /** None: tasks stay where they are. */
  onMove: ((event: TaskDragEndEvent) => void) | undefined;
}

interface Current {
  readonly row: number;
  readonly cid: TaskGroupCid;
  /** None for a title. */
  readonly taskId: string | undefined;
  readonly status: TaskStatus | undefined;
}

/** Arrows, Page Up and Down, Home and End lead from row to row; with Alt the arrows take the task along. */
export function useRowFocus({ scroller, rows, rowsInSight, canFocusTitles, activeGroups, onMove }: Options) {
  const { followed } = useContext(TaskDragContext);
  const [current, setCurrent] = useState<Current>();
  /** An element that is removed loses the focus without telling. */
  const hasFocus = useRef(false);
  const isFocusWanted = useRef(false);

  // Where a task has gone, or a tick has sent it out of sight, the row that took its place is the current one.
  const currentRow = useMemo(() => {
    if (!current) return -1;
    const { row, cid, taskId } = current;
    const found = [rows.indexOf(taskId, cid), rows.indexOf(taskId)].find((index) => index !== -1);
    const isTickedAway =
      found !== undefined &&
      rows.at(found)?.task?.status !== current.status &&
      Math.abs(found - row) >= rowsInSight;
    return found === undefined || isTickedAway ? Math.min(row, rows.count - 1) : found;
  }, [rows, current, rowsInSight]);

  const makeCurrent = (row: number) => {
    const found = rows.at(row);
    if (!found) return;
    const next = { row, cid: found.group[0].cid, taskId: found.task?.id, status: found.task?.status };
    if (!isEqual(next, current)) setCurrent(next);
  };

  useLayoutEffect(() => {
    const arrived = rows.indexOf(followed.current?.taskId, followed.current?.groupCid);
    const row = arrived === -1 ? currentRow : arrived;
    const isLed = arrived !== -1 || isFocusWanted.current;
    const active = document.activeElement;
    const focusedRow = active && scroller?.contains(active) ? getRowNumber(active) : -1;
    const isAstray =
      hasFocus.current && (active === document.body || (focusedRow !== -1 && focusedRow !== row));
    if (!scroller || row === -1) return;
    makeCurrent(row);
    if (!isLed && !isAstray) return;
    if (arrived !== -1) followed.current = undefined;
    const element = scroller.querySelector<HTMLElement>(`[data-row="${row}"] [data-row-focus]`);
    // Not drawn before it is the current one.
    isFocusWanted.current = !element && row !== currentRow;
    if (isLed) revealRow(scroller, row);
    element?.focus({ preventScroll: true });
  });

  const move = (row: number, step: 1 | -1, isAcross: boolean) => {
    const { group, index = 0, task } = rows.at(row) ?? {};
    if (!onMove || !group || task?.status !== TaskStatus.UNCHECKED) return;
    const sourceGroupCid = group[0].cid;
    const place = getPlaceBeside(activeGroups, { groupCid: sourceGroupCid, index }, step, isAcross);
    if (!place) return;
    const { groupCid: targetGroupCid, index: sourceIndexInTarget } = place;
    followed.current = { taskId: task.id, groupCid: targetGroupCid };
    onMove({
      type: 'TASK_REPOSITION',
      sourceTask: task,
      sourceGroupCid,
      targetGroupCid,
      sourceIndexInTarget,
    });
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
    const page = rowsInSight - 1;
    const steps = { ArrowUp: -1, ArrowDown: 1, PageUp: -page, PageDown: page, Home: -row, End: rows.count };
    if (!Object.hasOwn(steps, event.key)) return;
    event.preventDefault();
    // A title that can't be pressed is only ever the first row.
    const start = rows.at(0)?.task || canFocusTitles ? 0 : 1;
    const target = Math.max(start, Math.min(row + steps[event.key as keyof typeof steps], rows.count - 1));
    if (target === row) return;
    isFocusWanted.current = true;
    flushSync(() => makeCurrent(target));
  };

  return {
    /** -1 until a row has had the focus. */
    currentRow,
    focusProps: {
      onKeyDown,
      onFocus(event: FocusEvent) {
        // In a row's menu or dialog the focus is still the list's: it comes back when the row goes with them.
        hasFocus.current = true;
        makeCurrent(getRowNumber(event.target));
      },
      onBlur() {
        hasFocus.current = false;
      },
    },
  };
}

/** -1 also for the menus and dialogs of a row, whose events come here too. */
function getRowNumber(target: EventTarget): number {
  const row = target instanceof Element ? target.closest<HTMLElement>('[data-row]') : null;
  return Number(row?.dataset.row ?? -1);
}
