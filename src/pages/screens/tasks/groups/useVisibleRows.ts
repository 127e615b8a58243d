import { useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { TASK_ROW_HEIGHT } from './TaskRows';

export interface VisibleRows {
  readonly first: number;
  /** How many there is room for. */
  readonly size: number;
}

/** The rows in sight. All rows are equally high, so none is measured. */
export function useVisibleRows(scroller: HTMLElement | null): VisibleRows {
  const [first, setFirst] = useState(0);
  const [size, setSize] = useState(() => Math.ceil(window.innerHeight / TASK_ROW_HEIGHT));
  useLayoutEffect(() => {
    if (!scroller) return;
    // Drawn in the frame of the scrolling itself, or a jump would show a blank list for a moment.
    const follow = () => flushSync(() => setFirst(Math.floor(scroller.scrollTop / TASK_ROW_HEIGHT)));
    scroller.addEventListener('scroll', follow, { passive: true });
    const observer = new ResizeObserver(() => setSize(Math.ceil(scroller.clientHeight / TASK_ROW_HEIGHT)));
    observer.observe(scroller);
    return () => {
      scroller.removeEventListener('scroll', follow);
      observer.disconnect();
    };
  }, [scroller]);
  return { first, size };
}

/** Scrolls no further than it takes to see the row, and the title that may stand above it. */
export function revealRow(scroller: HTMLElement, row: number): void {
  const top = (row - 1) * TASK_ROW_HEIGHT;
  const bottom = (row + 1.5) * TASK_ROW_HEIGHT;
  if (top + TASK_ROW_HEIGHT < scroller.scrollTop) scroller.scrollTop = top;
  else if (bottom - TASK_ROW_HEIGHT / 2 > scroller.scrollTop + scroller.clientHeight) {
    scroller.scrollTop = bottom - scroller.clientHeight;
  }
}
