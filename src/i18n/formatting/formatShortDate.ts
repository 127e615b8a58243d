import moment from 'moment';
import type { I18nFormats } from '../useI18n';

/** Two digits identify a year only if it is near. */
const MAX_YEARS_AWAY = 50;

/** Formats a day with two digits for its year, or with four if those two would suggest another century. */
export function formatShortDate(
  date: Date | number,
  { locale, momentParams }: Pick<I18nFormats, 'locale' | 'momentParams'>,
): string {
  const day = moment(date).locale(locale);
  const isNear = Math.abs(day.year() - moment().year()) < MAX_YEARS_AWAY;
  return day.format(isNear ? momentParams.dateShort : momentParams.dateTextField);
}
