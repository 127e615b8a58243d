/*
 * Checks which change of dates results from a drop on the calendar, by calling `getDropChange` and
 * `moveEvent` without any rendering. Tests that depend on a time zone stub `TZ` first and build
 * their items afterwards, since the helpers read text as local time. `describe` then turns a
 * change into one line of text, so that tables can state the expected result as a string, or as
 * null for no change.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CardRecord } from '../../../../model/records/CardRecord';
import { TaskRecord } from '../../../../model/records/TaskRecord';
import { cardToMyCalendarEvent, taskToMyCalendarEvent } from '../../../data/calendar/myCalendar/localItems';
import { CalendarEventRecord } from '../../../data/calendar/records/CalendarEventRecord';
import type { ExternalCalendarItem } from '../../../data/calendar/records/MyCalendarEvent';
import { getResizedEnd } from '../../../widgets/calendarGrid/items/useItemResize';
import { atMinuteOfDay, getTimeOffset, moveByQuarters } from '../../../widgets/calendarGrid/wallClock';
import { type CalendarDrop, type DropChange, getDropChange, moveEvent } from './calendarDrop';

// Without this, the zone of one test would still apply to the next one, and the last test sets
// none itself.
afterEach(() => void vi.unstubAllEnvs());

/**
 * Text with a time but no offset is read in the zone that is set at the moment of the call, so
 * this must run after `TZ` is stubbed.
 */
const at = (text: string) => new Date(text).getTime();
/**
 * The Swedish locale writes 2027-03-28 10:00:00, of which the first 16 characters are the date,
 * the hour and the minute.
 */
const format = (time: number) => new Date(time).toLocaleString('sv').slice(0, 16);
/**
 * Stays a string until a test parses it, because this line runs before any zone is stubbed.
 */
const NOW = '2027-03-01T08:00';

function createEvent(
  start: string,
  end: string,
  fields: Partial<CalendarEventRecord> = {},
): ExternalCalendarItem {
  // The id and the times come after `fields`, so a test can't override them by accident. The item
  // repeats the same instants as numbers, and takes `isAllDay` back from the record so that the
  // two agree.
  const entity = CalendarEventRecord.create({
    ...fields,
    id: 'event',
    startDateTime: new Date(start).toISOString(),
    endDateTime: new Date(end).toISOString(),
  });
  const { isAllDay } = entity;
  return { type: 'external', entity, startDateTime: at(start), endDateTime: at(end), isAllDay };
}

const createCard = (dates: Partial<CardRecord>) =>
  cardToMyCalendarEvent(CardRecord.create({ id: 'card', name: 'Glaze', ...dates }));
const createTask = (dueDate: string) =>
  taskToMyCalendarEvent(TaskRecord.create({ id: 'task', title: 'Call', dueDate: at(dueDate) }));

/** Describes a change in local time. */
function describe(change: DropChange | null): string | null {
  // Card dates are already stored as text. The edits keep their order, so a row can expect
  // `startDate null, dueDate null`.
  if (change?.type === 'cards') return change.edits.map(({ key, value }) => `${key} ${value}`).join(', ');
  if (change?.type === 'task') return format(change.dueDate);
  // A change without dates is named by its type, which gives `refused`, and a missing change stays
  // null.
  if (change?.type !== 'event') return change?.type ?? null;
  const { startDateTime, endDateTime, isAllDay } = change.payload;
  return `${format(startDateTime)} to ${format(endDateTime)}${isAllDay ? ' all day' : ''}`;
}

// On these days the clocks change at 2:00, 2:00, 2:00 by half an hour, and midnight.
test.each([
  ['Europe/Berlin', '2027-03-28'],
  ['America/New_York', '2027-03-14'],
  ['Australia/Lord_Howe', '2027-10-03'],
  ['America/Santiago', '2027-09-05'],
])('in %s, items keep their time on the clock when they are moved to %s', (zone, day) => {
  vi.stubEnv('TZ', zone);
  // In Santiago this day has no 0:00, so `midnight` is its first moment, which the clock shows as
  // 1:00.
  const midnight = new Date(`${day}T00:00`).setHours(0, 0, 0, 0);
  // Minute 600 means 10:00 on the clock. In Berlin only nine hours have passed by then, so adding
  // 600 minutes to midnight would give 11:00.
  const ten = atMinuteOfDay(midnight, 600);
  expect(format(ten)).toBe(`${day} 10:00`);
  // Ten hours of 48 pixels each, although the day itself is shorter.
  expect(getTimeOffset(ten)).toBe(480);

  const drop = (item: Parameters<typeof getDropChange>[0], type: CalendarDrop['type'], time: number) =>
    describe(getDropChange(item, { type, time }, at(NOW)));
  const meeting = createEvent('2027-03-03T09:30', '2027-03-03T11:00');
  // An hour column gives the exact start, and the length of 90 minutes is kept.
  expect(drop(meeting, 'slotted', ten)).toBe(`${day} 10:00 to ${day} 11:30`);
  // A day in a month gives only its midnight, so the time of day has to come from the item. A card
  // without a time stays a plain date.
  expect(drop(meeting, 'monthDay', midnight)).toBe(`${day} 09:30 to ${day} 11:00`);
  expect(drop(createTask('2027-03-03T14:15'), 'monthDay', midnight)).toBe(`${day} 14:15`);
  expect(drop(createCard({ dueDate: '2027-03-03' }), 'monthDay', midnight)).toBe(`dueDate ${day}`);

  const night = createEvent(`${day}T01:00`, `${day}T04:00`);
  expect(format(getResizedEnd(night, 4) ?? 0)).toBe(`${day} 05:00`);
  // Another 96 quarters would reach into the next day, but the end stops at the midnight that
  // closes this one. If there were no end at all, the 0 would print a day in 1970 or just before
  // it and fail.
  expect(format(getResizedEnd(night, 4 * 24) ?? 0)).toBe(format(atMinuteOfDay(midnight, 24 * 60)));

  // Step by step, a key leads across the skipped hour in both directions.
  let time = atMinuteOfDay(midnight, 4 * 60);
  // The check inside also keeps the loop finite: a step that got stuck at the skipped hour would
  // fail instead of repeating forever.
  while (time > midnight) {
    const earlier = moveByQuarters(time, -1);
    expect(earlier).toBeLessThan(time);
    time = earlier;
  }
});

// The card from March 8 to 10 keeps its two days of length, so a drop on the 11th makes it due on
// the 13th. A card that only starts on the 8th gets a due date; on the 5th its start has to move
// back as well, on the 11th it can stay. At 8:00, a task dropped at 8:02 is set to 8:05, five
// minutes ahead. The overdue task returns to its own slot, which gives null before the check for
// the past could refuse it.
test.each<[string, CalendarDrop['type'], string, string | null]>([
  ['a card with two dates', 'monthDay', '2027-03-11', 'startDate 2027-03-11, dueDate 2027-03-13'],
  ['a card with two dates', 'allDay', '2027-03-11', 'startDate 2027-03-11, dueDate 2027-03-13'],
  ['a card with two dates', 'sidebar', '2027-03-11', 'startDate null, dueDate null'],
  [
    'a card of one morning',
    'monthDay',
    '2027-03-11',
    'startDate 2027-03-11T09:00Z, dueDate 2027-03-11T12:00Z',
  ],
  ['a card that only starts', 'monthDay', '2027-03-05', 'startDate 2027-03-05, dueDate 2027-03-05'],
  ['a card that only starts', 'monthDay', '2027-03-11', 'dueDate 2027-03-11'],
  ['a task', 'allDay', '2027-03-11', null],
  ['a task', 'monthDay', '2027-02-27', 'refused'],
  ['a task', 'slotted', '2027-03-01T08:02', '2027-03-01 08:05'],
  ['an event', 'sidebar', '2027-03-11', null],
  ['a holiday', 'monthDay', '2027-03-11', '2027-03-11 00:00 to 2027-03-11 00:00 all day'],
  ['a holiday', 'monthDay', '2027-03-08', null],
  ['a holiday', 'slotted', '2027-03-11T10:00', '2027-03-11 10:00 to 2027-03-11 10:30'],
  ['a task', 'slotted', '2027-03-03T14:15', null],
  ['an overdue task', 'slotted', '2027-02-03T14:15', null],
])('%s dropped on %s at %s: %s', (name, type, day, expected) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // Built within the test, after the zone is set. The card that only starts is written out by
  // hand, with null for both times.
  const items: Record<string, Parameters<typeof getDropChange>[0]> = {
    'a card with two dates': createCard({ startDate: '2027-03-08', dueDate: '2027-03-10' }),
    'a card of one morning': createCard({ startDate: '2027-03-08T09:00Z', dueDate: '2027-03-08T12:00Z' }),
    'a card that only starts': {
      type: 'card',
      entity: CardRecord.create({ id: 'card', name: 'Glaze', startDate: '2027-03-08' }),
      isAllDay: false,
      startDateTime: null,
      endDateTime: null,
    },
    'a task': createTask('2027-03-03T14:15'),
    'an overdue task': createTask('2027-02-03T14:15'),
    'an event': createEvent('2027-03-03T09:30', '2027-03-03T11:00'),
    'a holiday': createEvent('2027-03-08T00:00', '2027-03-08T00:00', { isAllDay: true }),
  };
  const item = items[name];
  // A day alone would be read as midnight in UTC, which is 1:00 in Berlin at this time of year, so
  // the local midnight is spelled out.
  const time = at(day.includes('T') ? day : `${day}T00:00`);
  // A name that isn't in `items` gives undefined, which equals neither a string nor null, so a
  // typo fails the row.
  expect(item && describe(getDropChange(item, { type, time }, at(NOW)))).toBe(expected);
});

// In Berlin, the clocks change on March 28 at 2:00 and on October 31 at 3:00.
test.each([
  ['26 hours', '03-03T10:00', '03-04T12:00', '03-05T15:00', '03-06T17:00'],
  ['26 hours', '03-03T10:00', '03-04T12:00', '03-03T09:00', '03-04T11:00'],
  ['26 hours', '03-03T10:00', '03-04T12:00', '03-27T10:00', '03-28T12:00'],
  ['26 hours', '03-27T10:00', '03-28T12:00', '04-03T10:00', '04-04T12:00'],
  ['exactly a day', '03-03T10:00', '03-04T10:00', '03-03T10:15', '03-04T10:15'],
  ['three days', '10-08T18:00', '10-10T09:30', '10-29T18:30', '10-31T10:00'],
  ['a night', '03-03T22:00', '03-04T06:00', '03-27T22:00', '03-28T06:00'],
  ['a night', '10-08T22:00', '10-09T06:00', '10-30T21:00', '10-31T05:00'],
])('an event of %s from %s to %s that moves to %s ends at %s', (_, start, end, newStart, newEnd) => {
  vi.stubEnv('TZ', 'Europe/Berlin');
  // Lengths are kept on the clock, not in elapsed time. The night from 22:00 to 6:00 still ends at
  // 6:00 on March 28, although it is then only seven hours long.
  const event = createEvent(`2027-${start}`, `2027-${end}`);
  const expected = `2027-${newStart} to 2027-${newEnd}`.replaceAll('T', ' ');
  const time = at(`2027-${newStart}`);
  expect(describe(getDropChange(event, { type: 'slotted', time }, at(NOW)))).toBe(expected);
  // A drop among the hours and a direct move must agree on the end.
  expect(describe(moveEvent(event, time, false))).toBe(expected);
});

test('an event that repeats can only move as a whole series within its day', () => {
  // No zone is stubbed here, because both times are local and 15:00 on March 3 is the same day as
  // the meeting in whichever zone the test runs.
  const meeting = createEvent('2027-03-03T09:30', '2027-03-03T11:00', { isRecurrent: true });
  const getOptions = (time: string) => getDropChange(meeting, { type: 'slotted', time: at(time) }, at(NOW));
  expect(getOptions('2027-03-03T15:00')).toMatchObject({
    options: ['onlyThis', 'allEvents', 'thisAndFollowing'],
  });
  // On the next day `allEvents` is no longer offered. Arrays are compared in full here, so an
  // additional option would fail.
  expect(getOptions('2027-03-04T15:00')).toMatchObject({ options: ['onlyThis', 'thisAndFollowing'] });
});
