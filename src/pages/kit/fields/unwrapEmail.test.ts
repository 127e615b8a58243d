/*
 * Checks that `unwrapEmail` takes an address out of angle brackets only if it is the only one in
 * the text. Otherwise the text keeps its content and loses just outer spaces and trailing
 * separators.
 */
import { expect, test } from 'vitest';
import { unwrapEmail } from './unwrapEmail';

test.each([
  ['Ilse Maas <ilse@kiln.example>', 'ilse@kiln.example'],
  ['"Maas, Ilse" <ilse@kiln.example>; ', 'ilse@kiln.example'],
  [' ilse@kiln.example ', 'ilse@kiln.example'],
  ['ilse@kiln.example; ', 'ilse@kiln.example'],
  ['Ilse <', 'Ilse <'],
  // Returning one of several addresses would lose the others.
  ['Ilse <ilse@kiln.example>, Jan <jan@kiln.example>', 'Ilse <ilse@kiln.example>, Jan <jan@kiln.example>'],
  ['jan@kiln.example, Ilse <ilse@kiln.example>', 'jan@kiln.example, Ilse <ilse@kiln.example>'],
])('unwrapEmail(%j) returns %j', (text, expected) => {
  expect(unwrapEmail(text)).toBe(expected);
});
