import { getISOWeek, getWeek } from 'date-fns';
import type { CalendarPeriod } from '../../../widgets/calendarGrid/calendarPeriod';

const DAY_MS = 86_400_000;

/**
 * Numbers the local calendar days, so that all computations are in whole days. A day on which the clock changes
 * is as long as any other.
 */
export function toDayNumber(date: Date | number): number {
  const local = new Date(date);
  return Math.round(Date.UTC(local.getFullYear(), local.getMonth(), local.getDate()) / DAY_MS);
}

/** Returns the start of the day in local time. */
export function fromDayNumber(day: number): Date {
  const date = new Date(day * DAY_MS);
  return new Date(date.getUTCFullYear(), date.getUTCMonth(), date.getUTCDate());
}

/**
 * Returns the number that calendars give the week that begins on the day. Where weeks begin on Monday, the first week of
 * a year is the one with its first Thursday, elsewhere the one with January 1.
 */
export function getWeekNumber(firstDay: Date): number {
  const weekStartsOn = firstDay.getDay() as 0 | 1 | 2 | 3 | 4 | 5 | 6;
  return weekStartsOn === 1 ? getISOWeek(firstDay) : getWeek(firstDay, { weekStartsOn });
}

/** Both days are included. */
export interface DaySpan {
  readonly first: number;
  readonly last: number;
}

export const doSpansOverlap = (a: DaySpan, b: DaySpan): boolean => a.first <= b.last && b.first <= a.last;

export function getDaysPerScreen(period: CalendarPeriod): number {
  return { week: 7, two_weeks: 14, month: 33, quarter: 91, day: 7, agenda: 7 }[period];
}
