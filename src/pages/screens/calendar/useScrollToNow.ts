import { startOfDay } from 'date-fns';
import { type RefObject, useLayoutEffect } from 'react';
import { myCalendarConfig } from '../../widgets/calendarGrid/dayLayout';
import { getTimeOffset } from '../../widgets/calendarGrid/wallClock';

/** The present moment stands this many hours below the top. */
const HOURS_ABOVE = 2.25;

/** Scrolls the hours to the present moment when today comes into view. */
export function useScrollToNow(
  scroller: RefObject<HTMLElement | null>,
  days: readonly number[],
  now: number,
): void {
  const today = startOfDay(now).getTime();
  const isVisible = days.includes(today);
  const firstDay = days[0];
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll again for other days, but not every minute.
  useLayoutEffect(() => {
    if (!isVisible) return;
    const top = getTimeOffset(Date.now()) - HOURS_ABOVE * myCalendarConfig.cellHeight;
    scroller.current?.scrollTo({ top: Math.max(0, top), behavior: 'instant' });
  }, [scroller, today, isVisible, firstDay, days.length]);
}
