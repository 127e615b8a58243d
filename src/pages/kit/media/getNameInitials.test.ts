/*
 * Covers middle words, lower case, punctuation, repeated spaces, scripts without capitals, emoji
 * and an empty name.
 */
import { expect, test } from 'vitest';
import { getNameInitials } from './getNameInitials';

test.each([
  ['Ilse van der Maas', 'IM'],
  ['ilse', 'I'],
  ['  élodie  (Kiln) ', 'ÉK'],
  ['李 小龍', '李小'],
  ['Ilse 🏺', 'I'],
  ['', ''],
])('"%s" has the initials %s', (name, expected) => {
  expect(getNameInitials(name).join('')).toBe(expected);
});
