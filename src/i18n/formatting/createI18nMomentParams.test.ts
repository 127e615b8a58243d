/*
 * Checks which patterns are picked out of the English formats for a clock, a date order and a
 * first weekday, and that an unknown setting throws. The cases start from `monthFirst` and
 * override only what they vary.
 */
import { expect, test } from 'vitest';
import { IsoWeekday } from '../../model/enums/IsoWeekday';
import { UserSettingsRecordDateFormat } from '../../model/enums/UserSettingsRecordDateFormat';
import { UserSettingsRecordTimeFormat } from '../../model/enums/UserSettingsRecordTimeFormat';
import { createI18nMomentParams } from './createI18nMomentParams';
import { timeFormatters } from './timeFormatters';

const monthFirst = {
  formatters: timeFormatters,
  timeFormat: UserSettingsRecordTimeFormat.CLOCK_12,
  dateFormat: UserSettingsRecordDateFormat.MM_DD_YY,
  weekStartDay: IsoWeekday.MONDAY,
};

test('selects the patterns from the time format, date format and first day of the week', () => {
  expect(createI18nMomentParams(monthFirst)).toMatchObject({
    hour: 'ha',
    time: 'h:mmA',
    timePicker: 'h:mm A',
    date: 'MMM DD, YYYY',
    dateShort: 'M.D.YY',
    dateYearless: 'M.D',
    dateTextField: 'M.D.YYYY',
    isoWeekStartDay: 1,
    momentFirstDayOfWeek: 1,
  });
  // Sunday is 7 in ISO numbering and 0 in moment's, so one setting yields two different numbers
  // here, whereas Monday is 1 in both.
  expect(
    createI18nMomentParams({
      ...monthFirst,
      timeFormat: UserSettingsRecordTimeFormat.CLOCK_24,
      dateFormat: UserSettingsRecordDateFormat.DD_MM_YY,
      weekStartDay: IsoWeekday.SUNDAY,
    }),
  ).toMatchObject({
    hour: 'H:mm',
    time: 'H:mm',
    date: 'D.M.YYYY',
    dateTextFieldFormatters: ['D.M.YYYY', 'DD.MM.YYYY', 'DD.MMM.YYYY', 'YYYY-MM-DD'],
    isoWeekStartDay: 7,
    momentFirstDayOfWeek: 0,
  });
});

// With both settings invalid the error names `timeFormat`, because the clock is resolved first.
// The expected text is matched as a substring.
test.each([
  [{ timeFormat: 2, dateFormat: 2 }, "Unsupported 'timeFormat' of '2'"],
  [{ dateFormat: 2 }, "Unsupported 'dateFormat' of '2'"],
])('throws for the settings %o', (settings, message) => {
  expect(() => createI18nMomentParams({ ...monthFirst, ...settings })).toThrow(message);
});
