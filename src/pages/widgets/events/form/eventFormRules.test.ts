/*
 * Checks how the repeat rule of a new event follows its start from one day to another. The first
 * table covers the weekdays of a weekly rule, the second the last day of a series.
 */
import { expect, test } from 'vitest';
import type { CalendarEventRecurrence } from '../../../data/calendar/recurrence/CalendarEventRecurrence';
import { withRuleOfNewDay } from './eventFormRules';

test.each([
  ['wed', 'fri'],
  ['wed,fri', 'wed,fri'],
])(
  'a new event that repeats on "%s" and moves from Wednesday to Friday repeats on "%s"',
  (days, expected) => {
    const recurrence = {
      type: 'weekly',
      daysOfWeek: days.split(','),
      weekStartOn: 'mon',
      repeatEvery: 1,
    } as unknown as CalendarEventRecurrence;
    // Months count from zero, so 2 is March, and the 6th and 8th of March 2024 are a Wednesday and
    // a Friday. Both results share one recurrence object, since a rule that differs between them
    // is returned unchanged.
    const createDates = (date: number) => ({
      startDateTime: new Date(2024, 2, date, 10).getTime(),
      endDateTime: new Date(2024, 2, date, 11).getTime(),
      isAllDay: false,
      recurrence,
    });
    const { recurrence: moved } = withRuleOfNewDay(createDates(6), createDates(8));
    expect(moved).toEqual({ ...recurrence, daysOfWeek: expected.split(',') });
  },
);

// A series until the 7th would end before its new start on the 8th, so its end moves by the same
// two days to the 9th. An end on the 8th still includes the start and stays.
test.each([
  ['daily', '2024-03-07', '2024-03-09'],
  ['weekly', '2024-03-07', '2024-03-09'],
  ['daily', '2024-03-08', '2024-03-08'],
] as const)(
  'a %s series until %s whose start moves from Wednesday, March 6, to Friday runs until %s',
  (type, terminationDate, expected) => {
    const shared = { repeatEvery: 1, timezone: 'UTC', terminationType: 'date', terminationDate } as const;
    const recurrence: CalendarEventRecurrence =
      type === 'daily'
        ? { ...shared, type }
        : { ...shared, type, weekStartOn: 'mon', daysOfWeek: ['wed', 'fri'] };
    const createDates = (date: number) => ({
      startDateTime: new Date(2024, 2, date, 10).getTime(),
      endDateTime: new Date(2024, 2, date, 11).getTime(),
      isAllDay: false,
      recurrence,
    });
    const { recurrence: moved } = withRuleOfNewDay(createDates(6), createDates(8));
    expect(moved).toEqual({ ...recurrence, terminationDate: expected });
  },
);
