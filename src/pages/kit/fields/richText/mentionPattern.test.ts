/*
 * Checks `checkForMentions` with its default pattern, which accepts a mention only where it
 * reaches the end of the text.
 */
import { expect, test } from 'vitest';
import { checkForMentions } from './mentionPattern';

test.each([
  ['hi @jo', 3, 'jo'],
  ['@', 0, ''],
  ['(@ann', 1, 'ann'],
  ['@Ilse van der M', 0, 'Ilse van der M'],
  ['@a,b', 0, 'a,b'],
  [`@${'a'.repeat(75)}`, 0, 'a'.repeat(75)],
])('"%s" has a mention starting at offset %i', (text, leadOffset, matchingString) => {
  expect(checkForMentions(text)).toEqual({
    leadOffset,
    matchingString,
    replaceableString: `@${matchingString}`,
  });
});

test.each(['a@b', 'hi', '@a, b', '@@', `@${'a'.repeat(76)}`])('"%s" has no mention', (text) => {
  expect(checkForMentions(text)).toBeNull();
});
