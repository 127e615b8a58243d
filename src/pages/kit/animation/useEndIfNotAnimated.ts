import { type RefObject, useEffect } from 'react';

/**
 * Ends a phase in which the element does not move at all: nothing else would report its end. So it is where
 * something hides the element, and in tests without stylesheets.
 */
export function useEndIfNotAnimated(element: RefObject<HTMLElement | null>, isAnimating: boolean): void {
  useEffect(() => {
    if (!isAnimating || !element.current || element.current.getAnimations?.().length) return;
    element.current.dispatchEvent(new Event('animationend', { bubbles: true }));
  }, [element, isAnimating]);
}
