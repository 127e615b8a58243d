/*
 * Checks `isValidEmail` against a table of addresses: "+" and letters outside ASCII are accepted,
 * while a domain without a dot or with an empty label is not.
 */
import { expect, test } from 'vitest';
import { isValidEmail } from './isValidEmail';

test.each([
  ['ilse@kiln.example', true],
  ["o'neil+news@mail.kiln.example", true],
  ['jürgen@müller.de', true],
  ['ilse@kiln', false],
  ['ilse@@kiln.example', false],
  ['ilse@kiln..example', false],
  ['ilse maas@kiln.example', false],
  ['<ilse@kiln.example>', false],
  ['@kiln.example', false],
  ['', false],
])('isValidEmail("%s") is %s', (text, expected) => {
  expect(isValidEmail(text)).toBe(expected);
});
