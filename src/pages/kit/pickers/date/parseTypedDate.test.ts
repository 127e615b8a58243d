import { lightFormat } from 'date-fns';
import moment from 'moment';
import { describe, expect, test } from 'vitest';
import { createI18nMomentParams } from '../../../../i18n/formatting/createI18nMomentParams';
import { timeFormatters } from '../../../../i18n/formatting/timeFormatters';
import { languageImports } from '../../../../i18n/locale/languageImports';
import { SUPPORTED_LANGUAGE_CODES } from '../../../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../../model/enums/UserSettingsRecordTimeFormat';
import { parseTypedDate } from './parseTypedDate';

const DAYS = ['2026-01-31', '2026-05-01', '2028-02-29', '2026-12-12'];

const format = (date: Date | null) => date && lightFormat(date, 'yyyy-MM-dd');

describe.each(SUPPORTED_LANGUAGE_CODES)('%s', (code) => {
  test.each([UserSettingsRecordDateFormat.DD_MM_YY, UserSettingsRecordDateFormat.MM_DD_YY])(
    'parses the text that it formats, with date format %i',
    async (dateFormat) => {
      const formatters = code === 'en' ? timeFormatters : (await languageImports(code)).timeFormatters;
      const params = createI18nMomentParams({
        formatters,
        dateFormat,
        timeFormat: UserSettingsRecordTimeFormat.CLOCK_24,
        weekStartDay: 1,
      });
      const print = (time: string, pattern: string) => moment(time).locale(code).format(pattern);

      const patterns = params.dateTextFieldFormatters;
      const now = new Date(2026, 11, 27).getTime();
      const options = { patterns, locale: code, now, isUpcoming: true };
      for (const day of DAYS) {
        for (const pattern of [params.dateTextField, ...patterns]) {
          expect(format(parseTypedDate(print(day, pattern), options)), pattern).toBe(day);
        }
      }
      // In some languages, the month has another form beside a day.
      for (const pattern of ['D MMMM', 'MMMM D', 'D MMM', params.dateYearless]) {
        const printed = print('2027-01-05', pattern);
        expect(format(parseTypedDate(printed, options)), printed).toBe('2027-01-05');
      }
    },
  );
});

const { DD_MM_YY, MM_DD_YY } = timeFormatters.dateTextFieldFormatters;

test.each([
  ['5.3.2026', '2026-03-05'],
  ['05.03.26', '2026-03-05'],
  ['5 march 2026', '2026-03-05'],
  ['5 march 12', '2012-03-05'],
  ['2026-03-05', '2026-03-05'],
  ['5/3/2026', '2026-03-05'],
  ['5-3', '2026-03-05'],
  ['31.2.2026', null],
  ['31.2.27', null],
  ['29.2.2027', null],
  ['45.3.2026', null],
  ['12/28', '2026-12-28'], // only one order is possible
  ['12/28/2027', '2027-12-28'],
  ['2/30/2027', null],
  ['5.3.6', null],
  ['soon', null],
  ['soon 5', null],
  ['٥/٣/٢٠٢٧', '2027-03-05'],
  // None of these may become another day.
  ['Jan 5 at 7', null],
  ['1e5', null],
  ['1:30', null],
  ['03/2027', null],
  ['march 2027', null],
  ['', null],
])('parses "%s" as %s', (text, day) => {
  const now = new Date(2026, 11, 27).getTime();
  const options = { patterns: DD_MM_YY, locale: 'en', now, isUpcoming: false };
  expect(format(parseTypedDate(text, options))).toBe(day);
});

test.each([
  ['es', '5 de enero de 2027', '2027-01-05'],
  ['es', '5 de enero', '2027-01-05'],
  ['pt-BR', '5 de janeiro de 2027', '2027-01-05'],
  ['he', '5 בינואר 2027', '2027-01-05'],
  ['en', '5 enero 2027', null],
] as const)('in %s, "%s" is %s', async (locale, text, day) => {
  if (locale !== 'en') await languageImports(locale);
  const now = new Date(2026, 11, 27).getTime();
  expect(format(parseTypedDate(text, { patterns: MM_DD_YY, locale, now, isUpcoming: true }))).toBe(day);
});

test.each([
  ['1/5', '2027-01-05', '2026-01-05'],
  ['January 5', '2027-01-05', '2026-01-05'],
  ['12/27', '2026-12-27', '2026-12-27'],
  ['12/26', '2027-12-26', '2026-12-26'],
  ['1/5/26', '2026-01-05', '2026-01-05'],
  ['31.12.26', '2026-12-31', '2026-12-31'], // not in 2031
  ['2/29', '2028-02-29', null],
  ['5', '2027-01-05', '2026-12-05'],
  ['31', '2026-12-31', '2026-12-31'],
])('on December 27, 2026, "%s" is next %s, or %s if it can be in the past', (text, upcoming, thisYear) => {
  const now = new Date(2026, 11, 27, 15).getTime();
  const read = [true, false].map((isUpcoming) =>
    format(parseTypedDate(text, { patterns: MM_DD_YY, locale: 'en', now, isUpcoming })),
  );
  expect(read).toEqual([upcoming, thisYear]);
});
