import { type RefObject, useLayoutEffect } from 'react';

/** Half a frame of a 60 Hz display, in milliseconds. */
const HALF_FRAME = 1000 / 60 / 2;

/**
 * Makes the element's running animations count from `time`, in the time of `performance.now()`. By default they count
 * from the first painted frame, so the time that React and the browser need until then would delay their end.
 *
 * The end is painted in the first frame after it, which is half a frame late on average. So the animations begin that
 * much earlier, and arrive in the frame that is nearest to their end.
 */
export function useAnimationStart(element: RefObject<HTMLElement | null>, time: number | null): void {
  useLayoutEffect(() => {
    if (time === null) return;
    for (const animation of element.current?.getAnimations?.() ?? []) animation.startTime = time - HALF_FRAME;
  }, [element, time]);
}
