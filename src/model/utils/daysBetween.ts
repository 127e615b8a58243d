import { differenceInCalendarDays } from 'date-fns';

/** Calendar days, never negative. */
export function daysBetween(a: Date | number, b: Date | number): number {
  return Math.abs(differenceInCalendarDays(a, b));
}
