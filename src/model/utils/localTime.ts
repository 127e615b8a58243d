import { getDate } from 'date-fns';
import type { IsoWeekday } from '../enums/IsoWeekday';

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

export function getNextIsoWeekday(isoWeekday: IsoWeekday): IsoWeekday {
  return ((isoWeekday % 7) + 1) as IsoWeekday;
}

/**
 * Returns which occurrence of its weekday the date is in its month, from 1 to 5: 2 for the second Tuesday.
 */
export function getWeekdayOrdinalInMonth(date: Date | number): number {
  return Math.ceil(getDate(date) / 7);
}
