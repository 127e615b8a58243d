import { addDays, startOfDay } from 'date-fns';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';

/**
 * Returns the events that take place today or tomorrow, at least in part. Those of tomorrow are included because a
 * computer that wakes up shortly before the first of them couldn't read it in time.
 */
export function getEventsToAnnounce(events: readonly CalendarEventRecord[]): CalendarEventRecord[] {
  const today = startOfDay(Date.now()).getTime();
  const afterTomorrow = addDays(today, 2).getTime();
  return events.filter(({ isAllDay, startDateTime, endDateTime }) => {
    const start = Date.parse(startDateTime);
    const end = isAllDay ? addDays(endDateTime, 1).getTime() : Date.parse(endDateTime);
    return start < afterTomorrow && (end > today || start >= today);
  });
}
