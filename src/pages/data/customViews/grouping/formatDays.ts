import moment from 'moment';
import type { DateTexts } from './GroupingInput';

/** Formats a day without its year, such as "Mar 8", in the user's order of day and month. */
export function formatDay(day: number, { locale, momentParams }: Omit<DateTexts, 'formatMessage'>): string {
  const isDayFirst = momentParams.dateYearless.startsWith('D');
  return moment(day)
    .locale(locale)
    .format(isDayFirst ? 'D MMM' : 'MMM D');
}

export function formatDays(from: number, to: number, texts: Omit<DateTexts, 'formatMessage'>): string {
  return `${formatDay(from, texts)} - ${formatDay(to, texts)}`;
}

export function formatMonth(
  month: number,
  { locale, momentParams }: Omit<DateTexts, 'formatMessage'>,
): string {
  return moment(month).locale(locale).format(momentParams.monthYear);
}
