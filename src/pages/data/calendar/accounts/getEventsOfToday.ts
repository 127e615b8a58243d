import { addDays, startOfDay } from 'date-fns';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';

/** How long before an event its notification appears, in milliseconds. */
export const EVENT_NOTICE = 10 * 60_000;

/**
 * Returns the events that take place today, at least in part, and those that begin so soon after midnight that they
 * are announced today.
 */
export function getEventsOfToday(events: readonly CalendarEventRecord[]): CalendarEventRecord[] {
  const today = startOfDay(Date.now()).getTime();
  const tomorrow = addDays(today, 1).getTime();
  return events.filter(({ isAllDay, startDateTime, endDateTime }) => {
    const start = Date.parse(startDateTime);
    const end = isAllDay ? addDays(endDateTime, 1).getTime() : Date.parse(endDateTime);
    return start < (isAllDay ? tomorrow : tomorrow + EVENT_NOTICE) && (end > today || start >= today);
  });
}
