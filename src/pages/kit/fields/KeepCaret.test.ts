/*
 * Checks `followOffset` with edits before, after, around and under the caret. The bar's index
 * serves as the offset, because the bar is removed from the text before the call.
 */
import { expect, test } from 'vitest';
import { followOffset } from './KeepCaret';

// The bar marks the caret.
test.each([
  ['ash| glaze', 'ash| glaze, thin'],
  ['ash| glaze', 'wood ash| glaze'],
  ['ash glaze|', 'wood ash glaze|'],
  ['ash glaze|', 'ash glaze| tests'],
  ['wood ash gl|aze', 'ash gl|aze'],
  ['the ash| glaze', 'Now the ash| glaze, thin'],
  ['a long| note', 'new|'],
  ['note|', '|'],
])('%s becomes %s', (before, after) => {
  const offset = followOffset(before.replace('|', ''), after.replace('|', ''), before.indexOf('|'));
  expect(offset).toBe(after.indexOf('|'));
});
