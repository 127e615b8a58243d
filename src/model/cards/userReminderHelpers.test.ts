/*
 * Checks when reminders fire, when they count as overdue and how they are sorted. Times are local
 * to Berlin, whose clock change in March separates calendar offsets from elapsed ones. Presets and
 * custom reminders go through the same calculation, so the table of cases covers both.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { ReminderConstraint } from '../config/USER_REMINDERS_CONFIG';
import type { CardReminder } from '../records/CardReminder';
import { userReminderHelpers } from './userReminderHelpers';

type Reminder = Pick<CardReminder, 'type' | 'value'>;

// Without a fixed zone, the daylight saving cases below would depend on the computer that runs
// them.
beforeEach(() => vi.stubEnv('TZ', 'Europe/Berlin'));
afterEach(() => vi.unstubAllEnvs());

/**
 * Builds a local time in May 2021, as month 4 counts from 0.
 */
const at = (day: number, hours = 0, minutes = 0) => new Date(2021, 4, day, hours, minutes);

// The dates are strings because the time zone is not set until the test runs.
test.each<[CardReminder['type'], string, ReminderConstraint, string, string]>([
  ['preset', 'onTime', 'hasTime', '2021-05-10T10:05', '2021-05-10T10:05'],
  ['preset', 'oneDayBeforeAtNight', 'fullDay', '2021-05-10T00:00', '2021-05-09T23:50'],
  ['preset', 'oneWeekBeforeInMorning', 'hasTime', '2021-05-10T00:00', '2021-05-03T09:00'],
  ['customRelative', '2_hours', 'hasTime', '2021-05-10T10:00', '2021-05-10T08:00'],
  ['customRelative', '2_hours', 'fullDay', '2021-05-10T00:00', '2021-05-09T09:00'],
  ['customRelativeFromStartDate', '1_days', 'hasTime', '2021-05-10T00:00', '2021-05-09T09:00'],
  // Daylight saving time starts between these dates, so the day has 23 hours.
  ['preset', 'oneDayBefore', 'hasTime', '2021-03-28T12:00', '2021-03-27T12:00'],
  ['customRelative', '24_hours', 'hasTime', '2021-03-28T12:00', '2021-03-27T11:00'],
])('the %s reminder %s (%s) for %s fires at %s', (type, value, constraint, date, expected) => {
  // Text without an offset is parsed as local time, so both dates are read in the stubbed zone.
  const reminder = userReminderHelpers.calculateReminderDate({ type, value }, new Date(date), constraint);
  expect(reminder).toEqual(new Date(expected));
});

test('a reminder is overdue once its time has passed', () => {
  const now = at(10, 10).getTime();
  const isOverdue = (date: Date) => [
    userReminderHelpers.isPresetOverdue('onTime', date, now),
    userReminderHelpers.isReminderOverdue({ type: 'preset', value: 'onTime' }, date, now, 'hasTime'),
  ];
  // The comparison is strict: a reminder due exactly now is not overdue yet, but one due a minute
  // ago is.
  expect(isOverdue(at(10, 10))).toEqual([false, false]);
  expect(isOverdue(at(10, 9, 59))).toEqual([true, true]);
});

test('a reminder of an unknown type or preset is never overdue', () => {
  // `toString` is a property that every plain object inherits, so the preset lookup finds a
  // function. That function has no `value`, so the preset still counts as unknown.
  for (const reminder of [
    { type: 'preset', value: 'toString' },
    { type: 'place', value: 'home' },
  ] as Reminder[]) {
    // An unknown reminder gets an invalid date, whose time is NaN, and NaN is not less than any
    // number.
    expect(userReminderHelpers.isReminderOverdue(reminder, 0, Date.now(), 'hasTime')).toBe(false);
  }
  expect(userReminderHelpers.isKnownReminderType({ type: 'place' })).toBe(false);
});

test('sorts reminders by closest first or by earliest first', () => {
  const reminders: Reminder[] = ['1_days', '5_minutes', '2_hours'].map((value) => ({
    type: 'customRelative',
    value,
  }));
  // The comparators also need the date and the constraint, so they are wrapped. `toSorted` leaves
  // `reminders` unchanged, so both sorts start from the same order.
  const sort = (
    compare: typeof userReminderHelpers.sortRemindersAsc | typeof userReminderHelpers.sortRemindersDesc,
  ) => reminders.toSorted((a, b) => compare(a, b, at(10, 10), 'hasTime')).map(({ value }) => value);
  // For 10 May at 10:00 the reminders fire at 9:55, at 8:00 and at 10:00 the day before.
  expect(sort(userReminderHelpers.sortRemindersAsc)).toEqual(['5_minutes', '2_hours', '1_days']);
  expect(sort(userReminderHelpers.sortRemindersDesc)).toEqual(['1_days', '2_hours', '5_minutes']);
});
