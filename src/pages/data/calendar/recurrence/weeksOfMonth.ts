import { addWeeks, isSameMonth } from 'date-fns';

/** Returns 1 for the first Tuesday of a month, 2 for the second, up to 5. */
export function getNthWeekdayOfMonth(date: Date | number): number {
  return Math.ceil(new Date(date).getDate() / 7);
}

export function isLastWeekdayOfMonth(date: Date | number): boolean {
  return !isSameMonth(date, addWeeks(date, 1));
}
