import { differenceInCalendarDays } from 'date-fns';

/** Returns the absolute difference in calendar days. */
export function daysBetween(a: Date | number, b: Date | number): number {
  return Math.abs(differenceInCalendarDays(a, b));
}
