import { range } from 'es-toolkit';
import { expect, test } from 'vitest';
import { sortItems } from './groupItemsByGroup';

const sort = (a: { rank: number }, b: { rank: number }) => a.rank - b.rank;
const create = (id: string, rank: number) => ({ id, rank });

test.each([
  ['one more', [], [create('n', 15)], 'anbc'],
  ['one more at the end', [], [create('n', 99)], 'abcn'],
  ['one moved', [], [create('a', 25)], 'bac'],
  ['one gone', ['b'], [], 'ac'],
  ['one gone and one more', ['a'], [create('n', 25)], 'bnc'],
  ['many more', ['c'], range(9).map((rank) => create(`${rank}`, -rank)), '876543210ab'],
])('sorting from the last order: %s', (_, gone, changed, expected) => {
  const sorted = [create('a', 10), create('b', 20), create('c', 30)];
  const before = new Map(sorted.map((item) => [item.id, item]));
  const items = new Map([...before, ...changed.map((item) => [item.id, item] as const)]);
  for (const id of gone) items.delete(id);
  const ids = sortItems(items, sort, { items: before, sort, sorted }).map(({ id }) => id);
  expect(ids.join('')).toBe(expected);
});
