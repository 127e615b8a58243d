/*
 * Checks that unusable stored items are dropped on loading, and that the list of picks stays
 * ordered, free of repeats and limited in length.
 */
import { expect, test } from 'vitest';
import { addRecentSearch, loadRecentSearches, MAX_RECENT_SEARCH } from './recentSearches';
import { UserSearchCategory, type UserSearchDocument } from './UserSearchDocument';

const task = (id: string, text = id) => ({ id, text, searchCategory: UserSearchCategory.TASK });

// Of the four items in the first case, only `b` passes: the others have an unaccepted category,
// are null, or have a numeric status. The remaining cases are JSON that isn't an array and text
// that isn't JSON.
test.each([
  [
    JSON.stringify([
      { ...task('a'), searchCategory: 'CARD' },
      null,
      task('b'),
      { ...task('c'), meta: { taskStatus: 3 } },
    ]),
    ['b'],
  ],
  ['{}', []],
  ['[{', []],
])('only the valid items of %s are loaded', (stored, ids) => {
  const storage = { getItem: () => stored, setItem() {}, removeItem() {} };
  expect(loadRecentSearches(storage).map(({ id }) => id)).toEqual(ids);
});

test('a repeated pick moves to the front unchanged, and the oldest pick drops out', () => {
  let list: UserSearchDocument[] = [];
  // Adds 0 to 10, which is eleven picks for ten places, so 0 drops out.
  for (let n = 0; n <= MAX_RECENT_SEARCH; n++) list = addRecentSearch(list, task(String(n)));
  list = addRecentSearch(list, task('5', 'renamed'));
  expect(list.map(({ text }) => text).join(' ')).toBe('5 10 9 8 7 6 4 3 2 1');
});
