import { type RefObject, useEffect } from 'react';
import { useLatest } from '../hooks/useLatest';

type Edge = 'top' | 'bottom';

/**
 * Calls an edge's listener whenever its marker element enters or leaves the viewport. No observer is created
 * if there are no listeners.
 */
export function useScrollEdges(
  elements: Record<Edge, RefObject<Element | null>>,
  listeners: Record<Edge, ((isInView: boolean) => void) | undefined>,
): void {
  const latest = useLatest(listeners);
  const { top, bottom } = elements;
  const isObserved = !!listeners.top || !!listeners.bottom;

  useEffect(() => {
    if (!isObserved || !top.current || !bottom.current) return;
    const isInView = { top: true, bottom: true };
    const observer = new IntersectionObserver((entries) => {
      for (const { target, isIntersecting } of entries) {
        const edge = target === top.current ? 'top' : 'bottom';
        if (isInView[edge] === isIntersecting) continue;
        isInView[edge] = isIntersecting;
        latest.current[edge]?.(isIntersecting);
      }
    });
    observer.observe(top.current);
    observer.observe(bottom.current);
    return () => observer.disconnect();
  }, [isObserved, top, bottom, latest]);
}
