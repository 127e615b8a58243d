/*
 * Checks that a shared word of three or more characters is dropped from the start, while differing
 * words, "PM" and bare digits leave it whole.
 */
import { expect, test } from 'vitest';
import { shortenStartTime } from './shortenStartTime';

test.each([
  ['6:00בערב', '8:30בערב', '6:00'],
  ['9:00утра', '1:00дня', '9:00утра'],
  ['6:00PM', '8:30PM', '6:00PM'],
  ['18:00', '20:30', '18:00'],
])('before the end of "%s – %s", the start is shown as "%s"', (start, end, expected) => {
  expect(shortenStartTime(start, end)).toBe(expected);
});
