import { expect, test } from 'vitest';
import { addPeriods, type CalendarPeriod, getDateRange, getStartDate } from './calendarPeriod';

const MONDAY = 1;
const SUNDAY = 7;
const format = (date: Date) => date.toLocaleDateString('sv');

test.each<[CalendarPeriod, number, string, string, string, string]>([
  ['week', SUNDAY, '2026-03-11', '2026-03-08', '2026-03-08 to 2026-03-14', '2026-03-15'],
  ['week', MONDAY, '2026-03-08', '2026-03-02', '2026-03-02 to 2026-03-08', '2026-03-09'],
  ['two_weeks', MONDAY, '2026-03-11', '2026-03-09', '2026-03-09 to 2026-03-22', '2026-03-23'],
  ['month', MONDAY, '2026-06-17', '2026-06-01', '2026-06-01 to 2026-07-05', '2026-07-01'],
  ['month', SUNDAY, '2026-06-17', '2026-06-01', '2026-05-31 to 2026-07-04', '2026-07-01'],
  ['quarter', MONDAY, '2026-05-31', '2026-04-01', '2026-03-30 to 2026-07-05', '2026-07-01'],
  ['day', MONDAY, '2026-03-29', '2026-03-29', '2026-03-29 to 2026-03-29', '2026-03-30'],
])('%s with first weekday %i at %s starts on %s', (period, weekStart, date, start, range, next) => {
  const first = getStartDate(period, weekStart, new Date(`${date}T13:00`));
  expect(format(first)).toBe(start);
  expect(getDateRange(period, weekStart, first).map(format).join(' to ')).toBe(range);
  expect(format(addPeriods(period, first, 1))).toBe(next);
  expect(format(addPeriods(period, addPeriods(period, first, 1), -1))).toBe(start);
});
