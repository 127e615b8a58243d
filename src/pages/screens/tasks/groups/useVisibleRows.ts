import { useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useScrollState } from '../../../widgets/viewLayout/scrollStates';
import { TASK_ROW_HEIGHT } from './TaskRows';

/** How many rows are rendered above and below the viewport. */
const OVERSCAN = 5;

export interface VisibleRows {
  readonly first: number;
  /** How many rows fit in the viewport. */
  readonly size: number;
}

interface Position {
  /** The first row that is at least partly visible. */
  readonly first: number;
  /** Whether the list has just appeared or moved by more than its height. */
  readonly hasJumped: boolean;
  /** Set while the list must still scroll to this position. */
  readonly request?: { readonly top: number };
}

/** Returns the range of rows in the viewport. All rows have the same height, so none has to be measured. */
export function useVisibleRows(
  scroller: HTMLElement | null,
  columnId: string,
): VisibleRows & { overscan: number; reveal: (row: number) => void } {
  const { initialScroll, onScroll } = useScrollState(columnId);
  const [{ first, hasJumped, request }, setPosition] = useState<Position>(() => ({
    first: Math.floor((initialScroll?.top ?? 0) / TASK_ROW_HEIGHT),
    hasJumped: true,
    ...(initialScroll && { request: initialScroll }),
  }));
  const [size, setSize] = useState(() => Math.ceil(window.innerHeight / TASK_ROW_HEIGHT));
  /** In pixels. Reading these from the element after an edit would lay out the rows once more. */
  const viewport = useRef<{ top: number; height: number }>(undefined);

  const updatePosition = useCallback((top: number, height: number, request?: Position['request']) => {
    viewport.current = { top, height };
    const first = Math.floor(top / TASK_ROW_HEIGHT);
    setPosition((last) => {
      if (last.first === first && !request) return last;
      const hasJumped = Math.abs(first - last.first) > height / TASK_ROW_HEIGHT;
      return { first, hasJumped, ...(request && { request }) };
    });
  }, []);

  useLayoutEffect(() => {
    if (!scroller) return;
    // Renders in the same frame as the scroll event. Otherwise a long jump would briefly show an empty list.
    const handleScroll = () => {
      const { scrollTop: top, clientHeight } = scroller;
      onScroll(() => ({ top }));
      flushSync(() => updatePosition(top, clientHeight));
    };
    scroller.addEventListener('scroll', handleScroll, { passive: true });
    const observer = new ResizeObserver(() => {
      viewport.current = { top: scroller.scrollTop, height: scroller.clientHeight };
      setSize(Math.ceil(scroller.clientHeight / TASK_ROW_HEIGHT));
    });
    observer.observe(scroller);
    return () => {
      scroller.removeEventListener('scroll', handleScroll);
      observer.disconnect();
      viewport.current = undefined;
    };
  }, [scroller, updatePosition, onScroll]);

  useLayoutEffect(() => {
    if (!scroller || !request) return;
    scroller.scrollTop = request.top;
    // The list may be too short to scroll that far.
    updatePosition(scroller.scrollTop, scroller.clientHeight);
  }, [scroller, request, updatePosition]);

  // All rows are new, so those outside the viewport wait until the visible ones are painted.
  useEffect(() => {
    if (!hasJumped) return;
    const callback = requestIdleCallback(() => setPosition((last) => ({ ...last, hasJumped: false })));
    return () => cancelIdleCallback(callback);
  }, [hasJumped]);

  /**
   * Scrolls just far enough to show the row and the group title that may be above it. Call it in a layout effect, so
   * that the rows at the new position are rendered before the next frame and those at the old one are not laid out.
   */
  const reveal = useCallback(
    (row: number) => {
      if (!scroller) return;
      const { top, height } = viewport.current ?? { top: scroller.scrollTop, height: scroller.clientHeight };
      const highest = Math.max(row - 1, 0) * TASK_ROW_HEIGHT;
      const lowest = (row + 1.5) * TASK_ROW_HEIGHT - height;
      if (row * TASK_ROW_HEIGHT < top) updatePosition(highest, height, { top: highest });
      else if (lowest - TASK_ROW_HEIGHT / 2 > top) updatePosition(lowest, height, { top: lowest });
    },
    [scroller, updatePosition],
  );
  return { first, size, overscan: hasJumped ? 0 : OVERSCAN, reveal };
}
