import { expect, test } from 'vitest';
import { type IdSelection, mergeSelection } from './IdSelection';

/** "ab c" stands for the selected IDs a and b and the partially selected ID c. */
function parse(text: string): IdSelection {
  const [selected, partial] = text.split(' ');
  return { selected: new Set(selected), partial: new Set(partial) };
}

test.each([
  ['ab ', 'a ', 'a ', 'ab ', 'nobody else changed anything'],
  ['ab ', 'a ', 'ac ', 'abc ', 'somebody added c'],
  ['ab ', 'a ', ' ', 'b ', 'somebody removed a'],
  [' ', 'a ', 'ac ', 'c ', 'the user removed a, and somebody added c'],
  ['a ', 'a ', ' ac', ' ac', 'somebody changed one of several records'],
  ['a ', ' a', ' ', 'a ', 'the user put on all records what somebody removed'],
])('"%s" chosen from "%s" becomes "%3$s" on "%2$s" when %s', (chosen, initial, current, expected) => {
  expect(mergeSelection(parse(chosen), parse(initial), parse(current))).toEqual(parse(expected));
});
