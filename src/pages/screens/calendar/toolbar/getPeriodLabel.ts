/*
 * Turns the shown period into a title in the given locale, naming one month or two.
 */
import { isSameMonth, isSameYear } from 'date-fns';
import { formatDateAs } from '../../../../i18n/formatting/formatDateAs';
import type { CalendarPeriod, DateRange } from '../../../widgets/calendarGrid/calendarPeriod';

interface LabelOptions {
  period: CalendarPeriod;
  startDate: Date;
  dateRange: DateRange;
  locale: string;
}

/** Returns the months that the calendar shows. A month's grid also has days of its neighbours. */
export function getPeriodLabel({ period, startDate, dateRange, locale }: LabelOptions): string {
  const format = (date: Date, pattern: string) => formatDateAs(date, pattern, locale);
  const [first, last] = dateRange;
  if (period === 'month') return format(startDate, 'MMMM YYYY');
  if (isSameMonth(first, last)) return format(first, 'MMMM YYYY');
  // The first year appears only if the years differ: in English, "March – April 2027" within a
  // year, but "December 2026 – January 2027" across two.
  return `${format(first, isSameYear(first, last) ? 'MMMM' : 'MMMM YYYY')} – ${format(last, 'MMMM YYYY')}`;
}
