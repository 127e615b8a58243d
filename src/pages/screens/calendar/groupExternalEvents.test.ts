/*
 * Checks where events land when they are grouped for a week and for a month. One fixed set of
 * events goes through the real grouping, and `group` flattens the result into strings: the IDs of
 * the whole-day list first, then one string per day. The expectations therefore also pin down the
 * order within each list and the order of the days.
 */
import { expect, test } from 'vitest';
import type { ProviderCalendarData } from '../../data/calendar/myCalendar/myCalendarData';
import { CalendarEventRecord } from '../../data/calendar/records/CalendarEventRecord';
import { CalendarRecord } from '../../data/calendar/records/CalendarRecord';
import { groupExternalEvents } from './groupExternalEvents';

/**
 * The fixed properties come after the spread, so `fields` can add to them but not replace them.
 */
const createEvent = (id: string, start: string, end: string, fields: Partial<CalendarEventRecord> = {}) =>
  CalendarEventRecord.create({ ...fields, id, calendarId: 'work', startDateTime: start, endDateTime: end });

/**
 * "shift" lasts exactly 24 hours, "birthday" has no length, and the dates of "broken" can't be
 * parsed, so it appears in neither expectation.
 */
const EVENTS = [
  createEvent('lunch', '2027-03-08T12:00', '2027-03-08T13:00'),
  createEvent('party', '2027-03-08T22:00', '2027-03-09T01:00'),
  createEvent('film', '2027-03-08T22:00', '2027-03-09T00:00'),
  createEvent('shift', '2027-03-08T08:00', '2027-03-09T08:00'),
  createEvent('fair', '2027-03-08T00:00', '2027-03-09T00:00', { isAllDay: true }),
  createEvent('birthday', '2027-03-08T00:00', '2027-03-08T00:00', { isAllDay: true, eventType: 'birthday' }),
  createEvent('broken', 'soon', 'later'),
];

function group(isMonth: boolean, hasBirthdays = true) {
  const calendars = [CalendarRecord.create({ id: 'work', providerRecordId: 'account', color: '#2dc2a8' })];
  const account = { record: { id: 'account' }, calendars, events: EVENTS } as unknown as ProviderCalendarData;
  const { allDay, slotted } = groupExternalEvents([account], {
    isMonth,
    showBirthdays: new Map([['account', hasBirthdays]]),
  });
  const list = (items: typeof allDay) => items.map(({ entity }) => entity.id).join(' ');
  return [list(allDay), ...[...slotted].map(([day, items]) => `${day} ${list(items)}`)];
}

test('a night event continues in the next column, unless it ends at midnight', () => {
  // "film" ends at 00:00 and gets no entry on 9 March, while "party" ends at 01:00 and does.
  expect(group(false)).toEqual(['shift fair birthday', '2027-03-08 lunch party film', '2027-03-09 party']);
});

test('a month draws an event over both of its days', () => {
  // "film" moves up too, as its end already has the next day's date.
  expect(group(true, false)).toEqual(['party film shift fair', '2027-03-08 lunch']);
});
