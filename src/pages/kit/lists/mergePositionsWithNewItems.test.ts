import { expect, test } from 'vitest';
import type { ItemStatus } from './ItemStatus';
import { type IndexRange, type ItemPosition, mergePositionsWithNewItems } from './mergePositionsWithNewItems';

/** By status: "a b+ c-" is a resting, a growing and a collapsing row. */
const MARKS = ['', '+', '-'];

function parse(rows: string): ItemPosition[] {
  return rows.split(' ').map((row) => ({
    itemId: row.charAt(0),
    status: MARKS.indexOf(row.slice(1)) as ItemStatus,
  }));
}

const print = (positions: ItemPosition[]) =>
  positions.map(({ itemId, status }) => `${itemId}${MARKS[status]}`).join(' ');

const ALL: IndexRange = { start: 0, end: 100 };

test.each([
  ['a new row stands before the next known one', 'a b', 'axb', 'a x+ b'],
  ['new rows at the end', 'a b', 'abxy', 'a b x+ y+'],
  ['a removed row collapses where it was', 'a b c', 'ac', 'a b- c'],
  ['removed between new ones', 'a b c', 'xayc', 'x+ a b- y+ c'],
  ['everything goes', 'a b', '', 'a- b-'],
  ['a row that comes back keeps collapsing', 'a b- c', 'abc', 'a b- c'],
  ['a sorted list shows its new order', 'a b c', 'cab', 'c a b'],
])('%s', (_, rows, ids, expected) => {
  const items = [...ids].map((id) => ({ id }));
  expect(print(mergePositionsWithNewItems(parse(rows), items, ALL, -1))).toBe(expected);
});

test('rows loaded by scrolling appear at rest', () => {
  const items = [...'xabcd'].map((id) => ({ id }));
  expect(print(mergePositionsWithNewItems(parse('a b'), items, ALL, 3))).toBe('x+ a b c d');
});

test('out of sight nothing moves', () => {
  const items = [...'axbcy'].map((id) => ({ id }));
  const merged = mergePositionsWithNewItems(parse('a b c d'), items, { start: 0, end: 2 }, -1);
  expect(print(merged)).toBe('a x+ b c y');
});
