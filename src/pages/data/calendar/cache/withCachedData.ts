import { applyEventOverrides, type EventOverrides } from '../myCalendar/eventOverrides';
import type { ProviderCalendarData } from '../myCalendar/myCalendarData';
import type { CalendarProviderRecord } from '../records/CalendarProviderRecord';
import type { CachedCalendarData } from './calendarCache';

/** Adds the cached events of the calendars that have not been read yet. */
export function withCachedData(
  data: ProviderCalendarData,
  cached: CachedCalendarData | undefined,
  overrides: EventOverrides,
): ProviderCalendarData {
  const hasCalendars = data.calendars.length > 0;
  if (!cached || (hasCalendars && data.unreadCalendarIds.length === 0)) return data;
  const hidden = data.record.config?.disabledCalendars ?? [];
  const events = cached.events.filter(({ calendarId }) =>
    hasCalendars ? data.unreadCalendarIds.includes(calendarId) : !hidden.includes(calendarId),
  );
  return {
    ...data,
    calendars: hasCalendars ? data.calendars : cached.calendars,
    events: [...data.events, ...applyEventOverrides(events, overrides)],
  };
}

/** The state of an account of which only the cache is known. */
export function createUnreadData(record: CalendarProviderRecord): ProviderCalendarData {
  return {
    record,
    loading: true,
    calendars: [],
    events: [],
    unreadCalendarIds: [],
    failedCalendarIds: [],
    hasFailed: false,
  };
}
