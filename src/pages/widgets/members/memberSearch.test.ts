/*
 * Checks which people `filterMembers` finds. Each person's ID is their index in the list, so "01"
 * stands for the first two.
 */
import { expect, test } from 'vitest';
import { filterMembers } from './memberSearch';

const PEOPLE = [
  ['Analysis Desk', 'desk@example.com'],
  ['Red Anchor', 'red@example.com'],
  ['Bånana', 'Fruit@example.com'],
  [null, 'nameless@example.com'],
].map(([name = null, email], id) => ({
  publicUserId: `${id}`,
  name,
  email: `${email}`,
  permissionLevel: '',
}));

// "example" occurs in every address but starts neither an address nor a word of a name, so it
// finds nobody.
test.each([
  ['', '0123'],
  ['An', '01'],
  ['red anc', '1'],
  [' fruit@', '2'],
  ['banan', '2'],
  ['Anchor, Red <red@example.com>', '1'],
  ['name', '3'],
  ['example', ''],
])('"%s" finds the members "%s"', (query, expected) => {
  expect(
    filterMembers(PEOPLE, query)
      .map(({ publicUserId }) => publicUserId)
      .join(''),
  ).toBe(expected);
});
