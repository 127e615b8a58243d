import { useEffect, useLayoutEffect, useState } from 'react';
import { flushSync } from 'react-dom';
import { TASK_ROW_HEIGHT } from './TaskRows';

/** How many rows are rendered above and below the viewport. */
const OVERSCAN = 5;

export interface VisibleRows {
  readonly first: number;
  /** How many rows fit in the viewport. */
  readonly size: number;
}

/** Returns the range of rows in the viewport. All rows have the same height, so none has to be measured. */
export function useVisibleRows(scroller: HTMLElement | null): VisibleRows & { overscan: number } {
  const [{ first, hasJumped }, setPosition] = useState({ first: 0, hasJumped: false });
  const [size, setSize] = useState(() => Math.ceil(window.innerHeight / TASK_ROW_HEIGHT));
  useLayoutEffect(() => {
    if (!scroller) return;
    // Renders in the same frame as the scroll event. Otherwise a long jump would briefly show an empty list.
    const handleScroll = () => {
      const first = Math.floor(scroller.scrollTop / TASK_ROW_HEIGHT);
      const pageSize = scroller.clientHeight / TASK_ROW_HEIGHT;
      flushSync(() =>
        setPosition((last) =>
          last.first === first ? last : { first, hasJumped: Math.abs(first - last.first) > pageSize },
        ),
      );
    };
    scroller.addEventListener('scroll', handleScroll, { passive: true });
    const observer = new ResizeObserver(() => setSize(Math.ceil(scroller.clientHeight / TASK_ROW_HEIGHT)));
    observer.observe(scroller);
    return () => {
      scroller.removeEventListener('scroll', handleScroll);
      observer.disconnect();
    };
  }, [scroller]);
  // A jump replaces every row, so the rows outside the viewport wait until the visible ones are painted.
  useEffect(() => {
    if (!hasJumped) return;
    const callback = requestIdleCallback(() => setPosition((last) => ({ ...last, hasJumped: false })));
    return () => cancelIdleCallback(callback);
  }, [hasJumped]);
  return { first, size, overscan: hasJumped ? 0 : OVERSCAN };
}

/** Scrolls just far enough to show the row and the group title that may be above it. */
export function revealRow(scroller: HTMLElement, row: number): void {
  const top = (row - 1) * TASK_ROW_HEIGHT;
  const bottom = (row + 1.5) * TASK_ROW_HEIGHT;
  if (top + TASK_ROW_HEIGHT < scroller.scrollTop) scroller.scrollTop = top;
  else if (bottom - TASK_ROW_HEIGHT / 2 > scroller.scrollTop + scroller.clientHeight) {
    scroller.scrollTop = bottom - scroller.clientHeight;
  }
}
