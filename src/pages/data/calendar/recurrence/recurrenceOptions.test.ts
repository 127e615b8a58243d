/*
 * Checks how recurrence rules follow the day of an event: which monthly weekdays are offered for
 * it, how a rule changes when an occurrence moves, and where a new series begins and ends.
 */
import { expect, test } from 'vitest';
import { IsoWeekday } from '../../../../model/enums/IsoWeekday';
import { beginOnRuleDay } from '../events/seriesChange';
import { createRecurrenceOptions } from './recurrenceOptions';
import { shiftRecurrence } from './shiftRecurrence';

// An index of -1 means the last such weekday. A fifth Thursday is offered only as the last, since
// many months have no fifth one.
test.each([
  ['2024-08-22', [4]], // the fourth of five Thursdays
  ['2024-08-29', [-1]], // the fifth Thursday
  ['2024-01-25', [4, -1]], // the fourth Thursday, and also the last
])('the monthly weekdays offered for %s are %j', (day, expected) => {
  // A date and time without an offset is read as local time, so the weekday is the same wherever
  // the test runs.
  const options = createRecurrenceOptions(new Date(`${day}T09:00`).getTime(), IsoWeekday.MONDAY);
  const weeks = options.flatMap((rule) =>
    rule?.type === 'monthly' && rule.repeatBy.type === 'dayOfWeek' ? rule.repeatBy.dayOfWeekIndex : [],
  );
  expect(weeks).toEqual(expected);
});

// From Thursday the 22nd to Friday the 23rd, only "thu" turns into "fri" and Monday stays. The
// 30th is the fifth Friday of August, so the fourth Thursday becomes the last Friday.
test.each([
  ['weekly', '2024-08-23', { daysOfWeek: ['mon', 'fri'] }],
  ['monthly', '2024-08-30', { repeatBy: { type: 'dayOfWeek', dayOfWeek: 'fri', dayOfWeekIndex: -1 } }],
] as const)('a %s series follows an occurrence to %s', (type, day, expected) => {
  const shared = { repeatEvery: 1, timezone: 'UTC', terminationType: null } as const;
  const rule =
    type === 'weekly'
      ? ({ ...shared, type, weekStartOn: 'mon', daysOfWeek: ['mon', 'thu'] } as const)
      : ({ ...shared, type, repeatBy: { type: 'dayOfWeek', dayOfWeek: 'thu', dayOfWeekIndex: 4 } } as const);
  const moved = shiftRecurrence(rule, new Date('2024-08-22T09:00'), new Date(`${day}T09:00`));
  expect(moved).toEqual({ ...rule, ...expected });
});

test('a new series whose first weekday comes after its last day still takes place once', () => {
  const startDateTime = Date.parse('2024-08-22T09:00Z');
  const recurrence = {
    type: 'weekly',
    repeatEvery: 1,
    timezone: 'UTC',
    weekStartOn: 'mon',
    daysOfWeek: ['mon'],
    terminationType: 'date',
    terminationDate: '2024-08-23',
  } as const;
  const event = beginOnRuleDay({ startDateTime, endDateTime: startDateTime + 60_000, recurrence });
  // The 22nd is a Thursday, so the first Monday is the 26th, three days after the chosen end.
  expect(event.startDateTime).toBe(Date.parse('2024-08-26T09:00Z'));
  // The end moves along to the day after that Monday, which leaves out the next one, 2 September.
  expect(event.recurrence?.terminationDate).toBe('2024-08-27');
});
