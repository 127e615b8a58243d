import { endOfDay, startOfDay } from 'date-fns';
import { sortBy } from 'es-toolkit';
import type { CalendarEventRecord, LocalDateParts } from '../../../data/calendar/records/CalendarEventRecord';

/** How long before its start an event counts as current, in milliseconds. */
const ABOUT_TO_START = 10 * 60_000;

/** Events that describe the whole day rather than an appointment. They come first. */
const SPECIAL_EVENT_TYPES: readonly (string | undefined)[] = ['focusTime', 'workingLocation'];

export interface TodaysEvent {
  readonly event: CalendarEventRecord;
  /** Whether the event runs or is about to start. */
  readonly isAboutNow: boolean;
  readonly videoLink: string | undefined;
}

const toDay = (parts: LocalDateParts | null) =>
  parts ? new Date(parts.year, parts.month, parts.date).getTime() : Number.NaN;

/** Returns the events of today that aren't over, in the order in which they are listed. */
export function getTodaysEvents(events: readonly CalendarEventRecord[], now: number): TodaysEvent[] {
  const today = startOfDay(now).getTime();
  const dayEnd = endOfDay(now).getTime();
  const isToday = (event: CalendarEventRecord) =>
    event.isAllDay
      ? toDay(event.start) <= today && toDay(event.end) >= today
      : now < Date.parse(event.endDateTime) && Date.parse(event.startDateTime) <= dayEnd;
  const order = (event: CalendarEventRecord) =>
    SPECIAL_EVENT_TYPES.includes(event.eventType)
      ? Number.NEGATIVE_INFINITY
      : Date.parse(event.startDateTime);
  return sortBy(events.filter(isToday), [order]).map((event) => ({
    event,
    isAboutNow: !event.isAllDay && now > Date.parse(event.startDateTime) - ABOUT_TO_START,
    videoLink: event.conference?.entries.find(({ type }) => type === 'video')?.uri,
  }));
}
