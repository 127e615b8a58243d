import { setISODay } from 'date-fns';
import type { I18nFormats } from '../useI18n';

/** Longer names, such as the Arabic and Thai ones, don't fit above or beside the days of a calendar. */
const MAX_NAME_LENGTH = 4;

/** Returns the pattern of the short weekday names, or of even shorter ones if some of those are too long. */
export function getNarrowWeekdayPattern({
  formatDateAs,
  momentParams: { weekdayShort },
}: Pick<I18nFormats, 'formatDateAs' | 'momentParams'>): string {
  const names = Array.from({ length: 7 }, (_, day) => formatDateAs(setISODay(0, day + 1), weekdayShort));
  return names.every((name) => name.length <= MAX_NAME_LENGTH) ? weekdayShort : 'dd';
}
