import { useLayoutEffect, useRef } from 'react';
import type { TaskStatus } from '../../../../model/enums/TaskStatus';
import { TASK_DROP_ANIMATION } from '../../../kit/drag/dragDefaults';
import { getRowKey, TASK_ROW_HEIGHT, type TaskRows } from './TaskRows';
import type { VisibleRows } from './useVisibleRows';

/** How long, in milliseconds, a new check mark is shown before the rows move. */
const STATUS_PAUSE = 300;

const COVER = { zIndex: 1, background: 'var(--task-groups-surface, var(--color-window))' };

interface RenderedRow {
  readonly row: number;
  readonly status: TaskStatus | undefined;
  /** The status that the task had when its row last moved. A clicked task changes first and moves later. */
  readonly placedStatus: TaskStatus | undefined;
}

/**
 * Animates rows from their previous positions to their new ones. A CSS transition would be cancelled when its
 * element is moved in the DOM, and the DOM order has to match the visual order for screen readers and Tab.
 */
export function useGlidingRows(list: HTMLElement | null, rows: TaskRows, { first, size }: VisibleRows): void {
  const last = useRef(new Map<string, RenderedRow>());
  useLayoutEffect(() => {
    const rendered = new Map<string, RenderedRow>();
    const moves: [element: Element, rows: number][] = [];
    /** New and newly checked rows, which are made opaque so that they cover the rows passing behind them. */
    const covers: Element[] = [];
    let isStatusChanged = false;
    for (const element of (list?.children ?? []) as Iterable<HTMLElement>) {
      const row = Number(element.dataset.row);
      const found = rows.at(row);
      if (!found) continue;
      const key = getRowKey(found);
      const before = last.current.get(key);
      const status = found.task?.status;
      const placedStatus = before?.row === row ? before.placedStatus : status;
      rendered.set(key, { row, status, placedStatus });
      const [top, bottom] = [Math.min(row, before?.row ?? row), Math.max(row, before?.row ?? row)];
      if (bottom < first || top > first + size) continue;
      if (!before || before.placedStatus !== status) covers.push(element);
      if (!before || before.row === row) continue;
      moves.push([element, before.row - row]);
      isStatusChanged ||= before.status !== status;
    }
    last.current = rendered;
    if (moves.length === 0) return;

    const { duration, easing } = TASK_DROP_ANIMATION;
    const delay = isStatusChanged && duration > 1 ? STATUS_PAUSE : 0;
    for (const element of covers) element.animate([COVER, COVER], delay + duration);
    for (const [element, from] of moves) {
      // A row that moves far is animated only until it leaves the viewport, and then jumps.
      const to = Math.sign(from) * Math.max(Math.abs(from) - size, 0);
      const translate = [from, to].map((distance) => `0 ${distance * TASK_ROW_HEIGHT}px`);
      // The animation adds to one that is still running, so that a row reverses direction smoothly.
      element.animate({ translate }, { duration, easing, delay, fill: 'backwards', composite: 'add' });
    }
  });
}
