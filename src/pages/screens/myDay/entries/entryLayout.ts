import { type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { TASK_DROP_ANIMATION } from '../../../kit/drag/dragDefaults';

/** A row and the gap below it, in pixels. Only a row that asks about a checked card can be taller. */
export const ROW_PITCH = 62;
/** How many rows are rendered above and below the viewport. */
const OVERSCAN = 4;
/** How long, in milliseconds, a new check mark is shown before the rows move. */
const CHECK_PAUSE = 300;

/** Returns the index of the row at `y` in the list inside `area`. It may be outside the list. */
export function getRowIndexAt(area: Element | null, y: number): number {
  const top = area?.querySelector('.MyDayEntries__list')?.getBoundingClientRect().top ?? 0;
  return Math.floor((y - top) / ROW_PITCH);
}

/** Returns the indexes of the first and the last row to render. */
export function useRenderedRange(scroller: RefObject<HTMLElement | null>): [first: number, last: number] {
  const [first, setFirst] = useState(0);
  const [size, setSize] = useState(() => Math.ceil(window.innerHeight / ROW_PITCH));
  useLayoutEffect(() => {
    const element = scroller.current;
    if (!element) return;
    // Renders in the same frame as the scroll event. Otherwise a long jump would briefly show an empty list.
    const handleScroll = () => flushSync(() => setFirst(Math.floor(element.scrollTop / ROW_PITCH)));
    element.addEventListener('scroll', handleScroll, { passive: true });
    const observer = new ResizeObserver(() => setSize(Math.ceil(element.clientHeight / ROW_PITCH)));
    observer.observe(element);
    return () => {
      element.removeEventListener('scroll', handleScroll);
      observer.disconnect();
    };
  }, [scroller]);
  return [first - OVERSCAN, first + size + OVERSCAN];
}

/** Returns a ref for a row, which glides to its new place whenever its index changes. */
export function useGlidingRow(index: number, isPaused: boolean): RefObject<HTMLLIElement | null> {
  const row = useRef<HTMLLIElement>(null);
  const lastIndex = useRef(index);
  useLayoutEffect(() => {
    const distance = (lastIndex.current - index) * ROW_PITCH;
    lastIndex.current = index;
    if (distance === 0) return;
    const { duration, easing } = TASK_DROP_ANIMATION;
    const delay = isPaused && duration > 1 ? CHECK_PAUSE : 0;
    // The animation adds to one that is still running, so that a row reverses direction smoothly.
    const timing = { duration, easing, delay, fill: 'backwards', composite: 'add' } as const;
    row.current?.animate({ translate: [`0 ${distance}px`, '0 0'] }, timing);
  }, [index, isPaused]);
  return row;
}
