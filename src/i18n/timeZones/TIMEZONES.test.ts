/*
 * Checks that the table gives two capital letters for the zones this runtime knows.
 */
import { expect, test } from 'vitest';
import { TIMEZONES } from './TIMEZONES';

test('every time zone that the system can report has a country', () => {
  const unknown = Intl.supportedValuesOf('timeZone').filter(
    (zone) => !/^[A-Z]{2}$/.test(TIMEZONES[zone] ?? ''),
  );
  expect(unknown).toEqual([]);
});
