import { type RefCallback, useCallback, useState } from 'react';

/** The inner width of the element that gets `ref`, in pixels. */
export function useContainerWidth(initialWidth: number): {
  containerWidth: number;
  ref: RefCallback<Element>;
} {
  const [containerWidth, setContainerWidth] = useState(initialWidth);
  const ref = useCallback((element: Element | null) => {
    if (!element) return;
    setContainerWidth(element.clientWidth);
    const observer = new ResizeObserver(([entry]) => {
      if (entry) setContainerWidth(entry.contentRect.width);
    });
    observer.observe(element);
    return () => observer.disconnect();
  }, []);
  return { containerWidth, ref };
}
