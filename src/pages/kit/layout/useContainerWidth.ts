import { type RefCallback, useCallback, useState } from 'react';

/**
 * Tracks the inner width, in pixels, of the element that `ref` is attached to. With `knownWidth`, nothing is
 * measured. Use `ResizeAwareElement` if the height is needed too.
 */
export function useContainerWidth(
  initialWidth: number,
  knownWidth?: number,
): {
  containerWidth: number;
  ref: RefCallback<Element> | undefined;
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
  if (knownWidth !== undefined) return { containerWidth: knownWidth, ref: undefined };
  return { containerWidth, ref };
}
