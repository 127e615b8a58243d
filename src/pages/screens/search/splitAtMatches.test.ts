/*
 * Checks how a line is cut at its matches, including letters that normalise to two, overlapping
 * terms, grouped digits and a late match.
 */
import { expect, test } from 'vitest';
import { splitAtMatches } from './splitAtMatches';

test.each([
  ['Glaze the glazed', ['glaze', 'glazed'], ['glaz'], '[Glaz]e the [glaz]ed'],
  ['🍵 Straße Cafe\u0301s', ['strasse', 'cafes'], ['strass', 'cafe'], '🍵 [Straß]e [Cafe\u0301]s'],
  ['买牛奶面包', ['牛奶', '奶面'], ['牛奶', '奶面'], '买[牛奶面]包'],
  ['Delete the e-mail', ['e', 'mail'], ['e', 'mail'], 'Delete the [e]-[mail]'],
  ['Call O’Connor', ['oconnor'], ['ocon'], 'Call [O’Con]nor'],
  ['Call 555-01 42', ['5550142', '550142'], ['5550142', '550142'], 'Call [555-01 42]'],
  [`${'a'.repeat(80)} kiln`, ['kiln'], ['kiln'], `…${'a'.repeat(29)} [kiln]`],
])('%s', (text, terms, queryTerms, expected) => {
  // In the last row the match starts at index 81, beyond 45, so the line starts at 51 and keeps 29
  // letters and a space.
  const pieces = splitAtMatches({ text, terms, queryTerms });
  expect(pieces.map((piece) => (piece.isMatch ? `[${piece.text}]` : piece.text)).join('')).toBe(expected);
});
