import { range } from 'es-toolkit';
import { expect, test } from 'vitest';
import { sortItems } from './groupItemsByGroup';

const sort = (a: { rank: number }, b: { rank: number }) => a.rank - b.rank;
const create = (id: string, rank: number) => ({ id, rank });

test.each([
  ['an item added', [], [create('n', 15)], 'anbc'],
  ['an item added at the end', [], [create('n', 99)], 'abcn'],
  ['an item moved', [], [create('a', 25)], 'bac'],
  ['an item removed', ['b'], [], 'ac'],
  ['an item removed and another added', ['a'], [create('n', 25)], 'bnc'],
  ['many items added', ['c'], range(9).map((rank) => create(`${rank}`, -rank)), '876543210ab'],
])('incremental sorting handles %s', (_, removed, changed, expected) => {
  const sorted = [create('a', 10), create('b', 20), create('c', 30)];
  const before = new Map(sorted.map((item) => [item.id, item]));
  const items = new Map([...before, ...changed.map((item) => [item.id, item] as const)]);
  for (const id of removed) items.delete(id);
  const ids = sortItems(items, sort, { items: before, sort, sorted }).map(({ id }) => id);
  expect(ids.join('')).toBe(expected);
});
