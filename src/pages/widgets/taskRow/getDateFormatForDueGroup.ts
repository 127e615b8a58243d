import type { MomentParams } from '../../../i18n/formatting/createI18nMomentParams';
import { getMidnight } from '../../data/tasks/localDates';

/**
 * Returns the time format for today, weekday and time for the six days after it, and otherwise the date format. Overdue
 * tasks stand under "Today", so a time or a weekday alone would look as if they were due now or next week.
 */
export function getDateFormatForDueGroup(
  { date, time, weekdayShort }: MomentParams,
  dueDate: number,
  now: number,
): string {
  const isWithin = (first: number, last: number) =>
    dueDate >= getMidnight(now, first) && dueDate < getMidnight(now, last + 1);
  if (isWithin(0, 0)) return time;
  return isWithin(1, 6) ? `${weekdayShort} ${time}` : date;
}
