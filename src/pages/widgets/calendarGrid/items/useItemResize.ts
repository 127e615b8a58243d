import { type PointerEvent, use, useState } from 'react';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { ignoreClickOfPress } from '../../../kit/drag/ignoreClickOfPress';
import { myCalendarConfig } from '../dayLayout';
import { usePointerGesture } from '../usePointerGesture';
import { atMinuteOfDay, getMovedQuarters, MINUTES_PER_DAY, moveByQuarters, QUARTER_HOUR } from '../wallClock';
import { CalendarItemActionsContext } from './CalendarItemActions';

/**
 * Returns the end of an event after moving it by quarter hours on the clock, at most to midnight, or null if the
 * event would become too short.
 */
export function getResizedEnd(
  { startDateTime, endDateTime }: Pick<ExternalCalendarItem, 'startDateTime' | 'endDateTime'>,
  quarters: number,
): number | null {
  // An event that ends at midnight belongs to the day before.
  const nextMidnight = atMinuteOfDay(endDateTime - 1, MINUTES_PER_DAY);
  const end = Math.min(moveByQuarters(endDateTime, quarters), nextMidnight);
  return end - startDateTime >= QUARTER_HOUR * 60_000 ? end : null;
}

/** Lets the user drag the lower edge of an event. Returns the end to show and the handler of the edge. */
export function useItemResize(item: ExternalCalendarItem) {
  const actions = use(CalendarItemActionsContext);
  const [end, setEnd] = useState<number | null>(null);
  const followPointer = usePointerGesture();

  const start = (event: PointerEvent<HTMLElement>) => {
    if (event.button !== 0) return;
    // Otherwise the tile would be dragged too, or the column behind it would create an event.
    event.stopPropagation();
    event.preventDefault();
    const scroller = event.currentTarget.closest('.MyCalendarGrid__scroller');
    const getY = ({ clientY }: { clientY: number }) => clientY + (scroller?.scrollTop ?? 0);
    const from = getY(event);
    let latest: number | null = null;
    followPointer({
      onMove(moved) {
        const quarters = getMovedQuarters(getY(moved) - from);
        const next = quarters === 0 ? item.endDateTime : getResizedEnd(item, quarters);
        if (next === null || next === (latest ?? item.endDateTime)) return;
        if (latest === null) ignoreClickOfPress();
        latest = next;
        setEnd(next);
      },
      onEnd: () => setEnd(null),
      onRelease() {
        if (latest !== null && latest !== item.endDateTime) actions?.resize(item, latest);
      },
    });
  };
  return { end: end ?? item.endDateTime, isResizing: end !== null, start };
}

/** Whether the item has room for its time below its title. */
export function isShortDuration(duration: number): boolean {
  return duration < myCalendarConfig.shortEventDurationThreshold;
}
