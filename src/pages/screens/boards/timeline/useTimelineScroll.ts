import { type RefCallback, useCallback, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useI18n } from '../../../../i18n/useI18n';
import { useStableCallback } from '../../../kit/hooks/useStableCallback';
import type { DaySpan } from './timelineDays';

/** How many pixels are rendered above and below the viewport. */
const OVERSCAN = 400;

/** The part of the timeline that is rendered. The vertical positions are in pixels. */
export interface TimelineWindow extends DaySpan {
  readonly top: number;
  readonly bottom: number;
}

interface TimelineScrollOptions {
  range: DaySpan;
  daysPerScreen: number;
  /** The first visible day until the timeline is scrolled. */
  initialDay: number;
  /** Called when the timeline is scrolled to another day. */
  onFirstDayChange: (day: number) => void;
}

/** Keeps the first visible day in place when the range, the period or the width changes. */
export function useTimelineScroll({
  range,
  daysPerScreen,
  initialDay,
  onFirstDayChange,
}: TimelineScrollOptions) {
  const { direction } = useI18n();
  const scroller = useRef<HTMLElement>(null);
  const [width, setWidth] = useState(0);
  const [rendered, setRendered] = useState<TimelineWindow | null>(null);
  const firstDay = useRef(initialDay);
  const isAnimating = useRef(false);
  const dayWidth = Math.floor(width / daysPerScreen);

  const update = useStableCallback(() => {
    const element = scroller.current;
    if (!element || dayWidth === 0) return;
    // The scroll position is negative in right-to-left layouts.
    const offset = Math.abs(element.scrollLeft) / dayWidth;
    const first = range.first + Math.floor(offset);
    const [top, bottom] = [element.scrollTop, element.scrollTop + element.clientHeight];
    setRendered((current) => {
      const last = first + daysPerScreen + 1;
      const isCovered =
        current &&
        current.first <= first &&
        current.last >= Math.min(last, range.last) &&
        current.top <= top &&
        current.bottom >= bottom &&
        // After a change of the period, the old window may be many screens wide.
        current.last - current.first <= 3 * daysPerScreen;
      if (isCovered) return current;
      const margin = Math.ceil(daysPerScreen / 2);
      return {
        first: Math.max(first - margin, range.first),
        last: Math.min(last + margin, range.last),
        top: top - OVERSCAN,
        bottom: bottom + OVERSCAN,
      };
    });
    if (isAnimating.current) return;
    const day = range.first + Math.round(offset);
    if (day === firstDay.current) return;
    firstDay.current = day;
    onFirstDayChange(day);
  });

  const scrollTo = useStableCallback((day: number, behavior: ScrollBehavior) => {
    const element = scroller.current;
    if (!element) return;
    const direction = element.matches(':dir(rtl)') ? -1 : 1;
    const left = direction * Math.max(0, day - range.first) * dayWidth;
    element.scrollTo({ left, behavior });
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: the same day has another position after these changes.
  useLayoutEffect(() => {
    if (dayWidth === 0) return;
    scrollTo(firstDay.current, 'instant');
    update();
  }, [range.first, range.last, dayWidth, daysPerScreen]);

  // The browser resets the scroll position when the language changes the direction of the document. That happens
  // only after the layout effects of this component.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same day has another position after the change.
  useEffect(() => scrollTo(firstDay.current, 'instant'), [direction]);

  const ref: RefCallback<HTMLElement> = useCallback(
    (element) => {
      scroller.current = element;
      if (!element) return;
      const controller = new AbortController();
      const options = { passive: true, signal: controller.signal };
      element.addEventListener('scroll', update, options);
      const endAnimation = () => {
        isAnimating.current = false;
        update();
      };
      element.addEventListener('scrollend', endAnimation, options);
      const measure = () => {
        setWidth(element.clientWidth);
        update();
      };
      measure();
      // Otherwise the browser would first paint the days of the old width.
      const observer = new ResizeObserver(() => flushSync(measure));
      observer.observe(element);
      return () => {
        controller.abort();
        observer.disconnect();
      };
    },
    [update],
  );

  return {
    ref,
    scroller,
    dayWidth,
    rendered: dayWidth > 0 ? rendered : null,
    getFirstDay: () => firstDay.current,
    /** Scrolls smoothly until the day is the first visible one. */
    goToDay(day: number) {
      firstDay.current = Math.max(range.first, Math.min(day, range.last - daysPerScreen));
      isAnimating.current = true;
      scrollTo(firstDay.current, 'smooth');
      onFirstDayChange(firstDay.current);
    },
  };
}
