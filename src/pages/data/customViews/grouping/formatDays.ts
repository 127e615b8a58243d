import { formatDateAs } from '../../../../i18n/formatting/formatDateAs';
import type { DateTexts } from './GroupingInput';

/** Formats a day without its year, such as "Mar 8", in the user's order of day and month. */
export function formatDay(day: number, { locale, momentParams }: Omit<DateTexts, 'formatMessage'>): string {
  const isDayFirst = momentParams.dateYearless.startsWith('D');
  return formatDateAs(day, isDayFirst ? 'D MMM' : 'MMM D', locale);
}

export function formatDays(from: number, to: number, texts: Omit<DateTexts, 'formatMessage'>): string {
  return `${formatDay(from, texts)} - ${formatDay(to, texts)}`;
}

export function formatMonth(
  month: number,
  { locale, momentParams }: Omit<DateTexts, 'formatMessage'>,
): string {
  return formatDateAs(month, momentParams.monthYear, locale);
}
