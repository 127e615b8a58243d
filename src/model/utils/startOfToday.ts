/*
 * Gives local midnight of the current day, read anew per call.
 */
import { startOfDay } from 'date-fns';

export function startOfToday(): Date {
  return startOfDay(Date.now());
}
