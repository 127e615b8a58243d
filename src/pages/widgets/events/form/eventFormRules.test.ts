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
