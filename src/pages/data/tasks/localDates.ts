import { addDays, getDate, isSameDay, nextDay, set, startOfDay } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';

/** When a task is due that was given a day but no time. */
const TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS = 9;

export function setDateToDefaultTaskHour(date: number): number {
  const hours = TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS;
  return set(date, { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime();
}

/** The day of the first date at the clock time of the second. */
export function setHourOf(date: Date | number, source: Date | number): number {
  const clock = new Date(source);
  return new Date(date).setHours(
    clock.getHours(),
    clock.getMinutes(),
    clock.getSeconds(),
    clock.getMilliseconds(),
  );
}

/** Whether two due dates are on one day, or both missing. */
export function isSameTimeGroup(a: number | null, b: number | null): boolean {
  if (a === null || b === null) return a === b;
  return isSameDay(a, b);
}

/** The beginning of the day so many days later. It isn't midnight where the clocks change then. */
export function getMidnight(time: number, days: number): number {
  return startOfDay(addDays(time, days)).getTime();
}

/** The beginning of the next day. */
export function getNextMidnightTimestamp(time: number): number {
  return getMidnight(time, 1);
}

/** The next such weekday; a week ahead when the day is one. */
export function getNextWeek(day: Date | number, isoWeekday: IsoWeekday): Date {
  return nextDay(day, (isoWeekday % 7) as 0 | 1 | 2 | 3 | 4 | 5 | 6);
}

export function getNextIsoWeekday(isoWeekday: IsoWeekday): IsoWeekday {
  return ((isoWeekday % 7) + 1) as IsoWeekday;
}

/** 2 on the second Tuesday of a month, and at most 5. */
export function getWeekdayOrdinalInMonth(date: Date | number): number {
  return Math.ceil(getDate(date) / 7);
}
