/*
 * Checks which days remain of a week without its weekend, by language and first weekday.
 */
import { lightFormat } from 'date-fns';
import { expect, test } from 'vitest';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { createIsWeekend, listShownDays } from './useIsWeekend';

const { MONDAY, SATURDAY, SUNDAY } = IsoWeekday;

// 1 March 2027 is a Monday. For Arabic from Saturday the 6th, the 6th and Friday the 12th drop
// out, which leaves 7 to 11.
test.each([
  ['en', MONDAY, 1, '1 2 3 4 5'],
  ['en', SUNDAY, 7, '8 9 10 11 12'],
  ['en', SATURDAY, 6, '8 9 10 11 12'],
  ['he', SUNDAY, 7, '7 8 9 10 11'],
  ['ar', SATURDAY, 6, '7 8 9 10 11'],
  ['he', MONDAY, 1, '1 2 3 4 5'],
])(
  'in %s, a week that starts on weekday %i, March %i, has the working days %s',
  (locale, start, day, expected) => {
    const shown = listShownDays(new Date(2027, 2, day).getTime(), false, createIsWeekend(locale, start));
    expect(shown.map((time) => lightFormat(time, 'd')).join(' ')).toBe(expected);
  },
);
