/*
 * Checks that an accelerator needs at least one key, in any position, and no empty or unknown
 * part.
 */
import { expect, test } from 'vitest';
import { isAccelerator } from './isAccelerator';

test.each([
  ['alt+command+a', true],
  ['CommandOrControl+=', true],
  ['shift+F12', true],
  ['alt+shift', false],
  ['alt+control+ä', false],
  ['f+shift', true],
  ['alt+', false],
  ['', false],
])('isAccelerator("%s") is %s', (text, expected) => {
  expect(isAccelerator(text)).toBe(expected);
});
