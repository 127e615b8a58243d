import { applyEventOverrides, type EventOverrides, getOverrideKey } from '../myCalendar/eventOverrides';
import type { ProviderCalendarData } from '../myCalendar/myCalendarData';
import { withCurrentMidnights } from '../records/CalendarEventRecord';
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
  const known = new Set(data.events.map(getOverrideKey));
  const events = cached.events.filter(
    (event) =>
      !known.has(getOverrideKey(event)) &&
      (hasCalendars ? data.unreadCalendarIds.includes(event.calendarId) : !hidden.includes(event.calendarId)),
  );
  return {
    ...data,
    calendars: hasCalendars ? data.calendars : cached.calendars,
    events: [...data.events, ...applyEventOverrides(events.map(withCurrentMidnights), overrides)],
  };
}

/** The state of an account of which only the cache is known. `hasFailed` tells whether the accounts could not be read. */
export function createUnreadData(record: CalendarProviderRecord, hasFailed: boolean): ProviderCalendarData {
  return {
    record,
    loading: !hasFailed,
    calendars: [],
    events: [],
    unreadCalendarIds: [],
    failedCalendarIds: [],
    hasFailed,
  };
}
