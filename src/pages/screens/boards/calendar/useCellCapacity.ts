import { type RefCallback, useCallback, useState } from 'react';

/** In pixels. */
const DAY_LABEL_HEIGHT = 24;
const BOTTOM_PADDING = 4;
const ROW_HEIGHT = 22;

/** Returns how many cards a day of the month can show above its "more" link. `ref` belongs to the grid. */
export function useCellCapacity(weekCount: number): { maxItems: number; ref: RefCallback<Element> } {
  const [height, setHeight] = useState(0);
  const ref = useCallback((element: Element | null) => {
    if (!element) return;
    setHeight(element.clientHeight);
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setHeight(entry.contentRect.height);
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  const free = height / weekCount - DAY_LABEL_HEIGHT - BOTTOM_PADDING - ROW_HEIGHT;
  return { maxItems: Math.max(0, Math.floor(free / ROW_HEIGHT)), ref };
}
