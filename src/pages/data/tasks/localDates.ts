import { addDays, isSameDay, nextDay, set, startOfDay } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';

/** The hour at which a task is due if it was given a day but no time. */
const TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS = 9;

export function setDateToDefaultTaskHour(date: number): number {
  const hours = TASK_DUE_DATE_HOUR_FOR_TOMORROW_AND_UPCOMING_GROUPS;
  return set(date, { hours, minutes: 0, seconds: 0, milliseconds: 0 }).getTime();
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
