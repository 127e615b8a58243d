import type { CalendarEventRecord } from '../records/CalendarEventRecord';
import type { CalendarProviderState } from '../records/CalendarProviderRecord';

/** Returns the next events of all accounts, without those of calendars that the user has hidden. */
export function getVisibleEvents(providerStates: readonly CalendarProviderState[]): CalendarEventRecord[] {
  return providerStates.flatMap(({ record, events }) => {
    const hidden = record.config?.disabledCalendars ?? [];
    return hidden.length === 0 ? events : events.filter(({ calendarId }) => !hidden.includes(calendarId));
  });
}
