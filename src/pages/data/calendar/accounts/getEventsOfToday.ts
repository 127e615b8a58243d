import { addDays, startOfDay } from 'date-fns';
import type { CalendarEventRecord } from '../records/CalendarEventRecord';

/** Returns the events that take place today, at least in part. */
export function getEventsOfToday(events: readonly CalendarEventRecord[]): CalendarEventRecord[] {
  const today = startOfDay(Date.now()).getTime();
  const tomorrow = addDays(today, 1).getTime();
  return events.filter(({ isAllDay, startDateTime, endDateTime }) => {
    const start = Date.parse(startDateTime);
    const end = isAllDay ? addDays(endDateTime, 1).getTime() : Date.parse(endDateTime);
    return start < tomorrow && (end > today || start >= today);
  });
}
