import { type RefObject, startTransition, useEffect, useState } from 'react';
import { afterPaint } from '../../kit/utils/afterPaint';

/** The width of a column including the gap, in pixels. It is used until the columns have been measured. */
const ESTIMATED_COLUMN_PITCH = 300;
/** Tab and the arrow keys rely on the neighbours of a visible column being rendered. */
const OVERSCAN_COLUMNS = 1;
/** The same for the edge towards which the view scrolls, so that rendering may lag behind on a busy computer. */
const OVERSCAN_COLUMNS_AHEAD = 2;

/** Returns the indexes of the first and the last column to render. All columns are equally wide. */
export function useVisibleColumns(view: RefObject<HTMLElement | null>, columnCount: number, initialLeft = 0) {
  const [first, setFirst] = useState(() => Math.floor(Math.abs(initialLeft) / ESTIMATED_COLUMN_PITCH));
  const [last, setLast] = useState(
    () => Math.floor((Math.abs(initialLeft) + window.innerWidth) / ESTIMATED_COLUMN_PITCH) - 1,
  );

  useEffect(() => {
    const element = view.current;
    if (!element || columnCount < 2) return;
    let lastStart = Math.abs(element.scrollLeft);
    const update = () => {
      const [a, b] = element.children as Iterable<HTMLElement>;
      const pitch = (a && b && Math.abs(b.offsetLeft - a.offsetLeft)) || ESTIMATED_COLUMN_PITCH;
      // The offset is negative in right-to-left layouts.
      const start = Math.abs(element.scrollLeft);
      const end = start + element.clientWidth;
      const [before, after] = [start < lastStart, start > lastStart].map((isAhead) =>
        isAhead ? OVERSCAN_COLUMNS_AHEAD : OVERSCAN_COLUMNS,
      ) as [number, number];
      lastStart = start;
      // Rendering a column takes longer than a frame. In a transition it doesn't hold up the scrolling.
      startTransition(() => {
        setFirst(Math.floor(start / pitch) - before);
        setLast(Math.floor(end / pitch) + after);
      });
    };
    const observer = new ResizeObserver(update);
    // What can't be seen yet must not delay what can.
    const cancelObserving = afterPaint(() => observer.observe(element));
    element.addEventListener('scroll', update, { passive: true });
    return () => {
      cancelObserving();
      observer.disconnect();
      element.removeEventListener('scroll', update);
    };
  }, [view, columnCount]);

  return { first, last };
}
