/*
 * Checks the hour labels beside the calendar in three languages and on both clocks.
 */
import { expect, test } from 'vitest';
import '../../../i18n/catalogs/ar';
import '../../../i18n/catalogs/he';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { VelmoI18n } from '../../../i18n/VelmoI18n';
import { UserSettingsRecordTimeFormat } from '../../../model/enums/UserSettingsRecordTimeFormat';
import { formatHour } from './useTimeFormatter';

const { CLOCK_12, CLOCK_24 } = UserSettingsRecordTimeFormat;

// `formatHour` shortens the pattern `h:mm` to `h`. The 24-hour pattern has no such part, so 20:00
// keeps its minutes.
test.each([
  ['en', CLOCK_12, '8 PM'],
  ['he', CLOCK_12, '8 בערב'],
  ['ar', CLOCK_12, '8 م'],
  ['en', CLOCK_24, '20:00'],
] as const)('an hour beside the calendar in "%s" with clock %i is "%s"', (locale, timeFormat, text) => {
  const i18n = new VelmoI18n({ ...englishLocaleData, locale, timeFormat });
  expect(formatHour(new Date(2026, 2, 11, 20).getTime(), i18n)).toBe(text);
});
