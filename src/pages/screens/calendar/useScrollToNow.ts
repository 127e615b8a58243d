import { startOfDay } from 'date-fns';
import { type RefObject, useCallback, useLayoutEffect, useRef } from 'react';
import type { DateRange } from '../../widgets/calendarGrid/calendarPeriod';
import { myCalendarConfig } from '../../widgets/calendarGrid/dayLayout';
import type { VisiblePart } from '../../widgets/calendarGrid/MyCalendarCellsContent';
import { getTimeOffset } from '../../widgets/calendarGrid/wallClock';

/** The present moment stands this many hours below the top. */
const HOURS_ABOVE = 2.25;

/** Where the hours of other days begin, in pixels: as if it were nine in the morning. */
const MORNING = (9 - HOURS_ABOVE) * myCalendarConfig.cellHeight;

/** Roughly how many pixels of the window's height the toolbar, the day names and the margins take. */
const SURROUNDING_HEIGHT = 140;

const getPlaceOfNow = () =>
  Math.max(0, getTimeOffset(Date.now()) - HOURS_ABOVE * myCalendarConfig.cellHeight);

/**
 * Scrolls the hours to the present moment when a period with today comes into view, even if today itself is a hidden
 * day of the weekend. Other days begin in the morning, unless the user was already looking at hours, which then stay where
 * they are. `range` is null if the calendar shows no hours. Returns a function that finds the visible part of the hours,
 * also for days that are just being rendered.
 */
export function useScrollToNow(
  scroller: RefObject<HTMLElement | null>,
  range: DateRange | null,
  now: number,
): () => VisiblePart {
  const today = startOfDay(now).getTime();
  const [first, last] = range?.map(Number) ?? [];
  const isVisible = first !== undefined && last !== undefined && first <= today && today <= last;
  const hadHours = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: scroll again for another period, but not every minute.
  useLayoutEffect(() => {
    const hasHours = first !== undefined;
    if (isVisible) scroller.current?.scrollTo({ top: getPlaceOfNow(), behavior: 'instant' });
    else if (hasHours && !hadHours.current) scroller.current?.scrollTo({ top: MORNING, behavior: 'instant' });
    hadHours.current = hasHours;
  }, [scroller, today, isVisible, first, last]);
  return useCallback(() => {
    const { scrollTop = 0, clientHeight = window.innerHeight - SURROUNDING_HEIGHT } = scroller.current ?? {};
    // The row of the all-day items, which stays above the hours.
    const height = clientHeight - (scroller.current?.firstElementChild?.clientHeight ?? 0);
    // In the evening, the last hours fill the view, together with those before them.
    const lowest = Math.max(0, 24 * myCalendarConfig.cellHeight - height);
    const place = isVisible ? getPlaceOfNow() : hadHours.current ? scrollTop : MORNING;
    const top = Math.min(place, lowest);
    return [top, top + height];
  }, [scroller, isVisible]);
}
