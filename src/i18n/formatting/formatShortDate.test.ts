/*
 * Checks when `formatShortDate` writes two digits for the year and when four, with the clock fixed
 * so that the results don't depend on the day of the run.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import { createI18nMomentParams } from './createI18nMomentParams';
import { formatShortDate } from './formatShortDate';
import { timeFormatters } from './timeFormatters';

afterEach(() => void vi.useRealTimers());

test.each([
  [2027, '3.4.27'],
  [1999, '3.4.99'],
  [9999, '3.4.9999'],
  [1899, '3.4.1899'],
])('the year %i is shown so that it cannot be taken for another one', (year, text) => {
  // Months count from 0, so this is December 2026. 1999 is 27 years away and keeps two digits,
  // while 1899 is 127 away and gets four.
  vi.useFakeTimers({ now: new Date(2026, 11, 27) });
  const momentParams = createI18nMomentParams({
    formatters: timeFormatters,
    timeFormat: UserSettingsRecordTimeFormat.CLOCK_24,
    dateFormat: UserSettingsRecordDateFormat.MM_DD_YY,
    weekStartDay: 1,
  });
  expect(formatShortDate(new Date(year, 2, 4), { locale: 'en', momentParams })).toBe(text);
});
