import { type RefCallback, useCallback, useState } from 'react';

/**
 * Tracks the inner width, in pixels, of the element that `ref` is attached to. Use `ResizeAwareElement` if
 * the height is needed too.
 */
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
