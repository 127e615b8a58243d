import { addDays, getDate, isSameDay, nextDay, set, startOfDay } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';

/** The hour at which a task is due if it was given a day but no time. */
const TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS = 9;

export function setDateToDefaultTaskHour(date: number): number {
  const hours = TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS;
  return set(date, { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime();
}

/** Returns the day of `date` with the local time of day of `source`. */
export function setHourOf(date: Date | number, source: Date | number): number {
  const clock = new Date(source);
  return new Date(date).setHours(
    clock.getHours(),
    clock.getMinutes(),
    clock.getSeconds(),
    clock.getMilliseconds(),
  );
}

/** Returns whether two due dates are on the same day or are both null. */
export function isSameTimeGroup(a: number | null, b: number | null): boolean {
  if (a === null || b === null) return a === b;
  return isSameDay(a, b);
}

/**
 * Returns the start of the day that is `days` days after `time`. That is not 00:00 on a day when daylight
 * saving time skips midnight.
 */
export function getMidnight(time: number, days: number): number {
  return startOfDay(addDays(time, days)).getTime();
}

export function getNextMidnightTimestamp(time: number): number {
  return getMidnight(time, 1);
}

/** Returns the next date with the given weekday, which is a week later if `day` already has that weekday. */
export function getNextWeek(day: Date | number, isoWeekday: IsoWeekday): Date {
  return nextDay(day, (isoWeekday % 7) as 0 | 1 | 2 | 3 | 4 | 5 | 6);
}

export function getNextIsoWeekday(isoWeekday: IsoWeekday): IsoWeekday {
  return ((isoWeekday % 7) + 1) as IsoWeekday;
}

/**
 * Returns which occurrence of its weekday the date is in its month, from 1 to 5: 2 for the second Tuesday.
 */
export function getWeekdayOrdinalInMonth(date: Date | number): number {
  return Math.ceil(getDate(date) / 7);
}
