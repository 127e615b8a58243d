import { startOfDay } from 'date-fns';

/** The midnight that began this local day. */
export function startOfToday(): Date {
  return startOfDay(Date.now());
}
