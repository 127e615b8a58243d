import { useLayoutEffect, useRef } from 'react';
import type { TaskStatus } from '../../../../model/enums/TaskStatus';
import { TASK_DROP_ANIMATION } from '../../../kit/utils/dragDefaults';
import { getRowKey, TASK_ROW_HEIGHT, type TaskRows } from './TaskRows';
import type { VisibleRows } from './useVisibleRows';

/** Milliseconds for which a tick is seen before the rows change places. */
const STATUS_PAUSE = 300;

const COVER = { zIndex: 1, background: 'var(--task-groups-surface, var(--color-window))' };

interface Drawn {
  readonly row: number;
  readonly status: TaskStatus | undefined;
}

/**
 * Lets the list's rows glide from where they were to where they are. A transition would not do: it is lost when
 * its element moves in the document, and the order there is the one that readers and Tab follow.
 */
export function useGlidingRows(list: HTMLElement | null, rows: TaskRows, { first, size }: VisibleRows): void {
  const last = useRef(new Map<string, Drawn>());
  useLayoutEffect(() => {
    const drawn = new Map<string, Drawn>();
    const moves: [element: Element, rows: number][] = [];
    /** Those that others glide past. */
    const covers: Element[] = [];
    let isStatusChanged = false;
    for (const element of (list?.children ?? []) as Iterable<HTMLElement>) {
      const row = Number(element.dataset.row);
      const found = rows.at(row);
      if (!found) continue;
      const key = getRowKey(found);
      const before = last.current.get(key);
      drawn.set(key, { row, status: found.task?.status });
      const [top, bottom] = [Math.min(row, before?.row ?? row), Math.max(row, before?.row ?? row)];
      if (bottom < first || top > first + size) continue;
      if (!before || before.status !== found.task?.status) covers.push(element);
      if (!before || before.row === row) continue;
      moves.push([element, before.row - row]);
      isStatusChanged ||= before.status !== found.task?.status;
    }
    last.current = drawn;
    if (moves.length === 0) return;

    const { duration, easing } = TASK_DROP_ANIMATION;
    const delay = isStatusChanged && duration > 1 ? STATUS_PAUSE : 0;
    for (const element of covers) element.animate([COVER, COVER], delay + duration);
    for (const [element, from] of moves) {
      // A row that goes far glides out of sight and jumps the rest.
      const to = Math.sign(from) * Math.max(Math.abs(from) - size, 0);
      const translate = [from, to].map((distance) => `0 ${distance * TASK_ROW_HEIGHT}px`);
      // Added to a glide that still runs, so that a row turns round smoothly.
      element.animate({ translate }, { duration, easing, delay, fill: 'backwards', composite: 'add' });
    }
  });
}
