import { type RefObject, useEffect } from 'react';

/**
 * Dispatches `animationend` if the element has no running animation, because the phase would otherwise never
 * end. This happens when the element is hidden, and in tests that load no stylesheets.
 */
export function useEndIfNotAnimated(element: RefObject<HTMLElement | null>, isAnimating: boolean): void {
  useEffect(() => {
    if (!isAnimating || !element.current || element.current.getAnimations?.().length) return;
    element.current.dispatchEvent(new Event('animationend', { bubbles: true }));
  }, [element, isAnimating]);
}
