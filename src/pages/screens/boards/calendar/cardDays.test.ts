/*
 * Checks the month grid, the grouping by day and the edits for a moved card, mostly across time
 * zones with different clock changes. Day keys and parsing depend on the local zone, so the zoned
 * tests set TZ before they create any date.
 */
import { expect, test, vi } from 'vitest';
import { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { CardRecord } from '../../../../model/records/CardRecord';
import { getDateRange } from '../../../widgets/calendarGrid/calendarPeriod';
import { createIsWeekend } from '../../../widgets/calendarGrid/useIsWeekend';
import { createSyncUpdate, fromDayKey, getCalendarDays, groupCardsByDay } from './cardDays';

// In Beirut, the clock skips midnight on the day on which summer time begins.
const ZONES = ['America/Los_Angeles', 'Europe/Berlin', 'Asia/Beirut', 'Pacific/Auckland'];

const isWeekend = createIsWeekend('en', IsoWeekday.MONDAY);
const createCard = (id: string, dueDate: string | null, startDate: string | null = null) =>
  CardRecord.create({ id, dueDate, startDate });
/**
 * Reads the string as local time and writes it in UTC to the minute: in Berlin, "2027-03-10T14:30"
 * becomes "2027-03-10T13:30Z".
 */
const toUtc = (local: string) => `${new Date(local).toISOString().slice(0, 16)}Z`;

test.each(ZONES.flatMap((zone) => [1, 2, 3, 4, 5, 6, 7].map((weekStart) => [zone, weekStart] as const)))(
  '%s, first weekday %i: every month has all of its days, with the cards that are due on them',
  (zone, weekStart) => {
    vi.stubEnv('TZ', zone);
    for (let month = 0; month < 12; month++) {
      const start = new Date(2027, month, 1);
      const range = getDateRange('month', weekStart, start);
      const days = getCalendarDays(range, true, isWeekend);
      expect(days.length % 7).toBe(0);
      // Weekdays run from 1 to 7 here while getDay() gives 0 for Sunday, so 7 has to wrap to 0.
      expect(days[0]?.date.getDay()).toBe(weekStart % 7);
      const keys = days.map(({ key }) => key);
      // Keys in this format sort by date as plain text, so a day that is repeated or out of order
      // fails here.
      expect(keys).toEqual([...new Set(keys)].sort());
      // The late card is put first on purpose: the expected order, with the whole-day card ahead
      // of it, then only comes from sorting by time.
      const cards = keys.flatMap((key) => [
        createCard(`${key} late`, toUtc(`${key}T23:30`)),
        createCard(key, key),
      ]);
      const grouped = groupCardsByDay([createCard('far', '9999-12-31'), ...cards], range);
      expect([...grouped].map(([key, due]) => [key, ...due.map(({ id }) => id)])).toEqual(
        keys.map((key) => [key, key, `${key} late`]),
      );
      expect(getCalendarDays(range, false, isWeekend)).toHaveLength((days.length / 7) * 5);
    }
  },
);

test.each(ZONES)('%s: a card that is moved across a clock change keeps its time of day', (zone) => {
  vi.stubEnv('TZ', zone);
  // Berlin, for example, changes its clock between 10 March and 20 April, so 14:30 moves from
  // 13:30Z to 12:30Z.
  for (const day of ['2027-03-01', '2027-03-28', '2027-04-20', '2027-11-20']) {
    const card = createCard('a', toUtc('2027-03-10T14:30'));
    expect(createSyncUpdate(card, fromDayKey(day))).toEqual([
      { id: 'a', key: 'dueDate', value: toUtc(`${day}T14:30`) },
    ]);
    expect(createSyncUpdate(createCard('a', '2027-03-10'), fromDayKey(day))).toEqual([
      { id: 'a', key: 'dueDate', value: day },
    ]);
  }
});

test.each([
  ['its own day', '2027-03-10', '2027-03-10', []],
  ['another day', '2027-03-10', '2027-03-15', ['2027-03-06', '2027-03-15']],
  ['the side bar', '2027-03-10', null, [null]],
  ['the side bar, where it is already', null, null, []],
])('a card dropped on %s writes only a change', (_, dueDate, day, values) => {
  // The start date moves along with the due date: from the 10th to the 15th is five days, so the
  // 1st becomes the 6th, and that edit comes first. Removing the due date yields a single null and
  // leaves the start date alone.
  const edits = createSyncUpdate(
    createCard('a', dueDate, '2027-03-01'),
    day === null ? null : fromDayKey(day),
  );
  expect(edits.map(({ value }) => value)).toEqual(values);
});
