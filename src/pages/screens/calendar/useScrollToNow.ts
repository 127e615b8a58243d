import { startOfDay } from 'date-fns';
import { type RefObject, useCallback, useLayoutEffect } from 'react';
import { myCalendarConfig } from '../../widgets/calendarGrid/dayLayout';
import type { VisiblePart } from '../../widgets/calendarGrid/MyCalendarCellsContent';
import { getTimeOffset } from '../../widgets/calendarGrid/wallClock';

/** The present moment stands this many hours below the top. */
const HOURS_ABOVE = 2.25;

const getPlaceOfNow = () =>
  Math.max(0, getTimeOffset(Date.now()) - HOURS_ABOVE * myCalendarConfig.cellHeight);

/**
 * Scrolls the hours to the present moment when today comes into view. Returns a function that finds the visible
 * part of the hours, also for days that are just being rendered.
 */
export function useScrollToNow(
  scroller: RefObject<HTMLElement | null>,
  days: readonly number[],
  now: number,
): () => VisiblePart {
  const today = startOfDay(now).getTime();
  const isVisible = days.includes(today);
  const firstDay = days[0];
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll again for other days, but not every minute.
  useLayoutEffect(() => {
    if (!isVisible) return;
    scroller.current?.scrollTo({ top: getPlaceOfNow(), behavior: 'instant' });
  }, [scroller, today, isVisible, firstDay, days.length]);
  return useCallback(() => {
    const { scrollTop = 0, clientHeight = window.innerHeight } = scroller.current ?? {};
    const top = isVisible ? getPlaceOfNow() : scrollTop;
    return [top, top + clientHeight];
  }, [scroller, isVisible]);
}
