import { expect, test } from 'vitest';
import { mergeEdits } from './mergeEdits';

/** Reads a list from text such as "a:Size b:Colour". */
const read = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map((element) => {
      const [id = '', name = ''] = element.split(':');
      return { id, name };
    });

test.each([
  ['both add at the end', 'a:A', 'a:A b:B', 'a:A c:C', 'a:A b:B c:C'],
  ['both add at the start', 'a:A', 'b:B a:A', 'c:C a:A', 'b:B c:C a:A'],
  ['one renames, the other reorders', 'a:A b:B', 'a:New b:B', 'b:B a:A', 'b:B a:New'],
  ['the user reorders, the other adds', 'a:A b:B', 'b:B a:A', 'a:A c:C b:B', 'b:B a:A c:C'],
  ['one deletes what the other left alone', 'a:A b:B', 'a:A b:New', 'b:B', 'b:New'],
  ['one deletes what the other edited', 'a:A b:B', 'b:B', 'a:New b:B', 'a:New b:B'],
  ['both delete', 'a:A b:B c:C', 'a:A b:B', 'b:B c:C', 'b:B'],
])('%s', (_, base, mine, theirs, expected) => {
  const { merged, conflicts } = mergeEdits(read(base), read(mine), read(theirs));
  expect(merged).toEqual(read(expected));
  expect(conflicts.size).toBe(0);
});

test('of two new names for the same element, the user keeps their own and learns of the other', () => {
  const { merged, conflicts } = mergeEdits(read('a:Gas'), read('a:Propane'), read('a:Butane'));
  expect(merged).toEqual(read('a:Propane'));
  expect([...conflicts.values()]).toEqual(['Butane']);
});

test('different keys both survive, and only a key that both changed is a conflict', () => {
  const base = { name: 'Order', config: { text: 'Hi', until: 1, logo: '' } };
  const mine = { name: 'Order', config: { text: 'Hello', logo: 'me.png' } };
  const theirs = { name: 'Orders', config: { text: 'Welcome', until: 1, logo: '' } };
  const { merged, conflicts } = mergeEdits(base, mine, theirs);
  expect(merged).toEqual({ name: 'Orders', config: { text: 'Hello', logo: 'me.png' } });
  expect([...conflicts]).toEqual([['config.text', 'Welcome']]);
});
