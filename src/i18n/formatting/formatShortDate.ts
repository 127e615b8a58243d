import type { I18nFormats } from '../useI18n';
import { formatDateAs } from './formatDateAs';

/** Two digits identify a year only if it is near. */
const MAX_YEARS_AWAY = 50;

/** Formats a day with two digits for its year, or with four if those two would suggest another century. */
export function formatShortDate(
  date: Date | number,
  { locale, momentParams }: Pick<I18nFormats, 'locale' | 'momentParams'>,
): string {
  const isNear = Math.abs(new Date(date).getFullYear() - new Date().getFullYear()) < MAX_YEARS_AWAY;
  return formatDateAs(date, isNear ? momentParams.dateShort : momentParams.dateTextField, locale);
}
