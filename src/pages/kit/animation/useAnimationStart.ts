import { type RefObject, useLayoutEffect } from 'react';

/**
 * Makes the element's running animations count from `time`, in the time of `performance.now()`. By default they count
 * from the first painted frame, so the time that React and the browser need until then would delay their end.
 */
export function useAnimationStart(element: RefObject<HTMLElement | null>, time: number | null): void {
  useLayoutEffect(() => {
    if (time === null) return;
    for (const animation of element.current?.getAnimations?.() ?? []) animation.startTime = time;
  }, [element, time]);
}
