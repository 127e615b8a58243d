import { endOfDay } from 'date-fns';
import type { MyCalendarEvent } from '../../../data/calendar/records/MyCalendarEvent';

/** An all-day item lasts until the end of its last day. */
export function isItemOver({ isAllDay, endDateTime }: MyCalendarEvent, now: number): boolean {
  return (isAllDay ? endOfDay(endDateTime).getTime() : endDateTime) < now;
}
