import { expect, test } from 'vitest';
import { findFirstOccurrence, findNextOccurrence, type Recurrence } from './recurrence';

const rule = (changed: object): Recurrence =>
  ({
    type: 'daily',
    repeatEvery: 1,
    terminationType: null,
    timezone: 'Europe/Berlin',
    ...changed,
  }) as Recurrence;

const tuesdays = { type: 'weekly', weekStartOn: 'mon', daysOfWeek: ['tue'] };
const workdays = { ...tuesdays, daysOfWeek: ['mon', 'fri'] };
const onDay = (dayOfMonth: number) => ({ type: 'monthly', repeatBy: { type: 'dayOfMonth', dayOfMonth } });
const onWeekday = (dayOfWeek: string, dayOfWeekIndex: number) => ({
  type: 'monthly',
  repeatBy: { type: 'dayOfWeek', dayOfWeek, dayOfWeekIndex },
});

test.each([
  ['2024-05-01', {}, '2024-05-01'],
  ['2024-05-01', tuesdays, '2024-05-07'],
  ['2024-05-07', tuesdays, '2024-05-07'],
  ['2024-05-10', onDay(5), '2024-06-05'],
  ['2024-05-10', onDay(-1), '2024-05-31'],
  ['2024-05-10', onWeekday('thu', 1), '2024-06-06'],
  ['2024-05-10', onWeekday('fri', -1), '2024-05-31'],
  // Midnight in Berlin is still the day before in UTC.
  ['2024-05-06T22:00Z', tuesdays, '2024-05-06T22:00Z'],
  ['2024-05-06T21:00', tuesdays, '2024-05-07T21:00'],
  ['2024-05-01', { ...tuesdays, terminationType: 'date', terminationDate: '2024-05-06' }, null],
])('from %s on, %o first falls on %s', (dueDate, changed, expected) => {
  expect(findFirstOccurrence(dueDate, rule(changed))).toBe(expected);
});

test.each([
  ['2024-05-01', { repeatEvery: 3 }, '2024-05-04'],
  ['2024-02-29', { type: 'yearly' }, '2025-02-28'],
  ['2024-05-06', workdays, '2024-05-10'],
  ['2024-05-10', { ...workdays, repeatEvery: 2 }, '2024-05-20'],
  ['2024-01-31', onDay(31), '2024-02-29'],
  ['2024-02-29', onDay(31), '2024-03-31'],
  ['2024-05-10', onWeekday('fri', 2), '2024-06-14'],
  // The clock is put forward in between: nine o'clock stays nine o'clock.
  ['2024-03-30T08:00Z', {}, '2024-03-31T07:00Z'],
  ['2024-05-01', { terminationType: 'occurrences', terminationOccurrences: 1 }, null],
])('after %s, %o falls on %s', (dueDate, changed, expected) => {
  expect(findNextOccurrence(dueDate, rule(changed))).toBe(expected);
});
