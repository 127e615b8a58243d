/*
 * Checks that a new reading of a calendar gives back the earlier objects wherever the shown
 * content is equal. `read` builds everything anew, so a `toBe` between two readings can only hold
 * through reuse. The first result serves as `last` for both later calls.
 */
import { expect, test } from 'vitest';
import { CalendarEventRecord } from '../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem } from '../../data/calendar/records/MyCalendarEvent';
import { type CalendarSources, NO_DAYS } from '../../widgets/calendarGrid/calendarSources';
import { reuseUnchangedItems } from './reuseUnchangedItems';

const NOTHING: CalendarSources = { events: NO_DAYS, cards: NO_DAYS, tasks: NO_DAYS };
/**
 * Months count from 0, so 2 is March. The end is a millisecond before 15 March because the day of
 * the end still counts as shown.
 */
const WEEK = {
  startDateTime: new Date(2027, 2, 8).getTime(),
  endDateTime: new Date(2027, 2, 15).getTime() - 1,
};

/** Creates all records anew, as each reading of a calendar does. */
function read(events: Record<string, string>): CalendarSources {
  const slotted = new Map<string, ExternalCalendarItem[]>();
  for (const [id, summary] of Object.entries(events)) {
    // The first two characters of an ID are the day of the month, so "09 lunch" lands on 9 March.
    const day = `2027-03-${id.slice(0, 2)}`;
    const entity = CalendarEventRecord.create({ id, summary });
    const startDateTime = new Date(`${day}T09:00`).getTime();
    const item: ExternalCalendarItem = {
      type: 'external',
      entity,
      isAllDay: false,
      startDateTime,
      endDateTime: startDateTime + 1,
    };
    slotted.set(day, [...(slotted.get(day) ?? []), item]);
  }
  return { ...NOTHING, events: { allDay: [], slotted } };
}

test('only what has changed in the shown days gets a new identity', () => {
  const events = { '08 call': 'Call', '09 lunch': 'Lunch', '09 firing': 'Firing', '20 fair': 'Fair' };
  const first = reuseUnchangedItems(read(events), NOTHING, WEEK);
  expect([...first.events.slotted.keys()]).toEqual(['2027-03-08', '2027-03-09']);
  // 20 March lies outside the week. Its new summary is cut away before anything is compared, so
  // even the outermost object is the same.
  expect(reuseUnchangedItems(read({ ...events, '20 fair': 'Cancelled' }), first, WEEK)).toBe(first);

  const next = reuseUnchangedItems(read({ ...events, '09 lunch': 'Late lunch' }), first, WEEK);
  const getDay = (sources: CalendarSources, day: string) => sources.events.slotted.get(day);
  expect(getDay(next, '2027-03-08')).toBe(getDay(first, '2027-03-08'));
  // Index 1 is "firing", which shares its day with the changed "lunch" at index 0. The day gets a
  // new array, but the untouched item in it is still the old one.
  expect(getDay(next, '2027-03-09')?.[1]).toBe(getDay(first, '2027-03-09')?.[1]);
  expect(getDay(next, '2027-03-09')?.[0]?.entity).toMatchObject({ summary: 'Late lunch' });
});
