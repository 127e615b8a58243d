/*
 * Checks that updating an earlier grouping gives the right columns and does no needless work. Each
 * table case groups `BEFORE` in full, applies its changes, and groups again with the first result
 * as the starting point. The last test counts the `groupBy` calls and compares array identities
 * instead.
 */
import { range } from 'es-toolkit';
import { describe, expect, test, vi } from 'vitest';
import { SharedRecords } from '../../data/store/SharedRecords';
import { groupItemsByGroup } from './groupItemsByGroup';

/** Each letter of `columns` is the ID of a column. */
const create = (id: string, rank: number, columns = 'L') => ({ id, rank, columns, position: null });
type Item = ReturnType<typeof create>;

/**
 * Both calls must get these same references. `groupItemsByGroup` compares them by identity and
 * sorts everything again if one differs.
 */
const OPTIONS = {
  groups: new Map(['L', 'R'].map((id) => [id, { id, title: id, subtitle: null, position: null }])),
  groupBy: ({ columns }: Item) => [...columns],
  sort: (a: Item, b: Item) => a.rank - b.rank,
};
/**
 * Grouped, this reads `abc|c`, because `c` is in both columns.
 */
const BEFORE = SharedRecords.from([create('a', 10), create('b', 20), create('c', 30, 'LR')]);

// The three variants hold the same item objects, but the plain map makes `groupItemsByGroup`
// compare the items one by one instead of calling `SharedRecords.subtract`.
describe.each([
  ['shared records', (items: SharedRecords<Item>) => items],
  ['unrelated shared records', (items: SharedRecords<Item>) => SharedRecords.from(items.list.toReversed())],
  ['a plain map', (items: SharedRecords<Item>) => new Map(items)],
])('incremental grouping of %s', (_, convert) => {
  // The expected text lists column L, then R, with the first letter of each ID. Moving `a` to rank
  // 25 puts it between `b` (20) and `c` (30), hence `bac`. The last case has 41 differences, above
  // the limit of 32, so it covers the full sort.
  test.each([
    ['an item added', [], [create('n', 15)], 'anbc|c'],
    ['an item added at the end', [], [create('n', 99)], 'abcn|c'],
    ['an item moved', [], [create('a', 25)], 'bac|c'],
    ['an item moved to another column', [], [create('a', 10, 'R')], 'bc|ac'],
    ['an item whose column is not shown', [], [create('a', 10, 'X')], 'bc|c'],
    ['an item removed', ['b'], [], 'ac|c'],
    ['an item removed from two columns', ['c'], [], 'ab|'],
    ['an item removed and another added', ['a'], [create('n', 25)], 'bnc|c'],
    ['many items added', ['c'], range(40).map((rank) => create(`n${rank}`, -rank)), `${'n'.repeat(40)}ab|`],
  ])('handles %s', (_, removed, changed, expected) => {
    const last = { ...OPTIONS, items: BEFORE };
    const changes = [
      ...removed.map((id) => [id, null] as const),
      ...changed.map((item) => [item.id, item] as const),
    ];
    const items = convert(BEFORE.with(new Map<string, Item | null>(changes)));
    const grouped = groupItemsByGroup({ ...OPTIONS, items }, { ...last, grouped: groupItemsByGroup(last) });
    const columns = [...grouped.values()].map((column) => column.map(({ id }) => id[0]).join(''));
    expect(columns.join('|')).toBe(expected);
  });
});

test('adding an item groups no other item again, and keeps the arrays of the other columns', () => {
  const last = { ...OPTIONS, groupBy: vi.fn(OPTIONS.groupBy), items: BEFORE };
  const before = groupItemsByGroup(last);
  // Drops the calls of the first, full grouping, so that only those of the update are counted.
  last.groupBy.mockClear();
  const items = BEFORE.with(new Map([['n', create('n', 15)]]));
  const after = groupItemsByGroup({ ...last, items }, { ...last, grouped: before });
  expect(last.groupBy).toHaveBeenCalledOnce();
  // `toBe` compares identity: the new item belongs only to L, so R must keep its very array.
  expect(after.get('R')).toBe(before.get('R'));
});
