import { type RefObject, useEffect } from 'react';
import type { AnimatedInOutRenderArgument } from './AnimatedInOut';

/**
 * Dispatches `animationend` if the element has no running animation, because the phase would otherwise never
 * end. This happens when the element is hidden, and in tests that load no stylesheets.
 */
export function useEndIfNotAnimated(
  element: RefObject<HTMLElement | null>,
  { isEntering, isLeaving }: Pick<AnimatedInOutRenderArgument, 'isEntering' | 'isLeaving'>,
): void {
  useEffect(() => {
    if (!(isEntering || isLeaving) || !element.current || element.current.getAnimations?.().length) return;
    element.current.dispatchEvent(new Event('animationend', { bubbles: true }));
    // An element that leaves before it has entered goes from one phase directly to the other.
  }, [element, isEntering, isLeaving]);
}
