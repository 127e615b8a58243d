import { type RefObject, useLayoutEffect, useMemo, useRef } from 'react';
import { playMotion } from '../animation/playMotion';
import { useStableCallback } from '../hooks/useStableCallback';

interface TabSlideElements {
  container: RefObject<HTMLElement | null>;
  /** Holds the tabs side by side. */
  strip: RefObject<HTMLElement | null>;
  activeTab: RefObject<HTMLElement | null>;
}

/** Returns the strip's current horizontal translation in pixels. */
function getShift(strip: HTMLElement): number {
  return new DOMMatrixReadOnly(getComputedStyle(strip).transform).m41;
}

/**
 * Slides to the active tab and animates the container's height. An interrupted slide continues from its
 * current position.
 */
export function useTabSlide(
  { container, strip, activeTab }: TabSlideElements,
  activePlace: number,
  onEnd: () => void,
): void {
  const lastPlace = useRef(activePlace);
  const slide = useRef<Animation>(null);
  const end = useStableCallback(onEnd);
  // biome-ignore lint/correctness/useExhaustiveDependencies: measure before the new tab is committed
  const startHeight = useMemo(() => container.current?.offsetHeight ?? 0, [activePlace]);

  useLayoutEffect(() => {
    const distance = activePlace - lastPlace.current;
    lastPlace.current = activePlace;
    if (distance === 0 || !container.current || !strip.current) return;
    if (!activeTab.current) return end();

    const isRightToLeft = getComputedStyle(container.current).direction === 'rtl';
    // In per cent, because a scroll bar that appears with the first frame changes the width of all tabs.
    const start = `${distance * (isRightToLeft ? -100 : 100)}% + ${getShift(strip.current)}px`;
    slide.current?.cancel();
    slide.current = playMotion(strip.current, { transform: [`translateX(calc(${start}))`, 'none'] });
    if (!slide.current) return end();
    slide.current.onfinish = end;
    const height = activeTab.current.offsetHeight;
    playMotion(container.current, { height: [`${startHeight}px`, `${height}px`] });
  }, [activePlace, startHeight, container, strip, activeTab, end]);
}
