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
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskGroupCid, TaskGroups } from '../../data/tasks/TaskGroup';
import { TaskDragContext } from '../drag/TaskDragContext';
import { getPlaceBeside } from '../drag/TaskPlace';
import type { TaskDragEndEvent } from '../drag/taskDropTarget';
import type { TaskRows } from './TaskRows';
import { revealRow } from './useVisibleRows';

interface Options {
  scroller: HTMLElement | null;
  rows: TaskRows;
  rowsInSight: number;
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
}

/** Arrows, Page Up and Down, Home and End lead from row to row; with Alt the arrows take the task along. */
export function useRowFocus({ scroller, rows, rowsInSight, activeGroups, onMove }: Options) {
  const { followed } = useContext(TaskDragContext);
  const [current, setCurrent] = useState<Current>();
  /** An element that is removed loses the focus without telling. */
  const hasFocus = useRef(false);
  const isFocusWanted = useRef(false);

  // Where a task has gone, the row that took its place is the current one.
  const currentRow = useMemo(() => {
    if (!current) return -1;
    const { row, cid, taskId } = current;
    const found = [rows.indexOf(taskId, cid), rows.indexOf(taskId)].find((index) => index !== -1);
    return found ?? Math.min(row, rows.count - 1);
  }, [rows, current]);

  const makeCurrent = (row: number) => {
    const found = rows.at(row);
    if (!found) return;
    const [cid, taskId] = [found.group[0].cid, found.task?.id];
    if (row !== current?.row || cid !== current.cid || taskId !== current.taskId)
      setCurrent({ row, cid, taskId });
  };

  useLayoutEffect(() => {
    const arrived = rows.indexOf(followed.current?.taskId, followed.current?.groupCid);
    const isLost = hasFocus.current && document.activeElement === document.body;
    const row = arrived === -1 ? currentRow : arrived;
    if (!scroller || row === -1 || !(arrived !== -1 || isLost || isFocusWanted.current)) return;
    followed.current = undefined;
    makeCurrent(row);
    const element = scroller.querySelector<HTMLElement>(`[data-row="${row}"] [data-row-focus]`);
    // Not drawn before it is the current one.
    isFocusWanted.current = !element && row !== currentRow;
    if (!isLost || arrived !== -1) revealRow(scroller, row);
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
    const target = Math.max(0, Math.min(row + steps[event.key as keyof typeof steps], rows.count - 1));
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
        const row = getRowNumber(event.target);
        hasFocus.current = row !== -1;
        makeCurrent(row);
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
