import moment from 'moment';
import { describe, expect, test } from 'vitest';
import { createI18nMomentParams } from '../../../../i18n/formatting/createI18nMomentParams';
import { timeFormatters } from '../../../../i18n/formatting/timeFormatters';
import { languageImports } from '../../../../i18n/locale/languageImports';
import { SUPPORTED_LANGUAGE_CODES } from '../../../../model/enums/SUPPORTED_LANGUAGE_CODES';
import { UserSettingsRecordDateFormat } from '../../../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../../../model/enums/UserSettingsRecordTimeFormat';
import { parseTypedMoment } from './parseTypedMoment';

const DAYS = ['2026-01-31', '2026-05-01', '2028-02-29', '2026-12-12'];
const TIMES = ['00:00', '00:45', '06:15', '11:30', '12:00', '12:15', '18:45', '23:45'];

describe.each(SUPPORTED_LANGUAGE_CODES)('%s', (code) => {
  test.each([
    [UserSettingsRecordDateFormat.DD_MM_YY, UserSettingsRecordTimeFormat.CLOCK_24],
    [UserSettingsRecordDateFormat.MM_DD_YY, UserSettingsRecordTimeFormat.CLOCK_12],
  ])(
    'parses the text that it formats, with date format %i and time format %i',
    async (dateFormat, timeFormat) => {
      const formatters = code === 'en' ? timeFormatters : (await languageImports(code)).timeFormatters;
      const params = createI18nMomentParams({ formatters, dateFormat, timeFormat, weekStartDay: 1 });
      const print = (time: string, pattern: string) => moment(time).locale(code).format(pattern);

      for (const day of DAYS) {
        for (const pattern of [params.dateTextField, ...params.dateTextFieldFormatters]) {
          const read = parseTypedMoment(print(day, pattern), params.dateTextFieldFormatters, code);
          expect(read?.format('YYYY-MM-DD'), pattern).toBe(day);
        }
      }
      for (const time of TIMES) {
        const printed = print(`2026-05-01T${time}`, params.timePicker);
        expect(
          parseTypedMoment(printed, [params.timePicker], code)?.locale('en').format('HH:mm'),
          printed,
        ).toBe(time);
      }
    },
  );
});

test.each([
  ['5.3.2026', '2026-03-05'],
  ['05.03.26', '2026-03-05'],
  ['5 march 2026', '2026-03-05'],
  ['2026-03-05', '2026-03-05'],
  ['5/3/2026', '2026-03-05'],
  ['31.2.2026', undefined],
  ['29.2.2027', undefined],
  ['45.3.2026', undefined],
  ['soon', undefined],
  ['', undefined],
])('parses "%s" as %s', (text, day) => {
  const patterns = timeFormatters.dateTextFieldFormatters.DD_MM_YY;
  expect(parseTypedMoment(text, patterns, 'en')?.format('YYYY-MM-DD')).toBe(day);
});
