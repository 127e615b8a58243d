/*
 * Checks how a changed item list is merged into the existing rows, with a short text notation for
 * both. Strings are parsed into rows, the merge runs, and its result is printed in the same
 * notation for comparison. The table leaves range and scroll loading out of play, and the later
 * tests vary them one at a time.
 */
import { expect, test } from 'vitest';
import type { ItemStatus } from './ItemStatus';
import { type IndexRange, type ItemPosition, mergePositionsWithNewItems } from './mergePositionsWithNewItems';

/** Indexed by `ItemStatus`: "a b+ c-" describes an idle row, a new row and a deleted row. */
const MARKS = ['', '+', '-'];

function parse(rows: string): ItemPosition[] {
  // The first character is the ID and the rest selects the status, so "b-" gives b with index 2,
  // DELETED.
  return rows.split(' ').map((row) => ({
    itemId: row.charAt(0),
    status: MARKS.indexOf(row.slice(1)) as ItemStatus,
  }));
}

const print = (positions: ItemPosition[]) =>
  positions.map(({ itemId, status }) => `${itemId}${MARKS[status]}`).join(' ');

const ALL: IndexRange = { start: 0, end: 100 };

test.each([
  ['a new row is inserted before the next existing row', 'a b', 'axb', 'a x+ b'],
  ['new rows are appended at the end', 'a b', 'abxy', 'a b x+ y+'],
  ['a removed row collapses where it was', 'a b c', 'ac', 'a b- c'],
  ['a removed row keeps its position among new rows', 'a b c', 'xayc', 'x+ a b- y+ c'],
  ['all rows are removed', 'a b', '', 'a- b-'],
  ['a row whose item is added again keeps collapsing', 'a b- c', 'abc', 'a b- c'],
  ['a sorted list shows its new order', 'a b c', 'cab', 'c a b'],
])('%s', (_, rows, ids, expected) => {
  const items = [...ids].map((id) => ({ id }));
  expect(print(mergePositionsWithNewItems(parse(rows), items, ALL, -1))).toBe(expected);
});

test('rows loaded by scrolling are not animated', () => {
  const items = [...'xabcd'].map((id) => ({ id }));
  expect(print(mergePositionsWithNewItems(parse('a b'), items, ALL, 3))).toBe('x+ a b c d');
});

test('rows outside the rendered range are not animated', () => {
  const items = [...'axbcy'].map((id) => ({ id }));
  // x lands on index 1 and animates. The removed d and the new y both come up at index 4, outside
  // the range, so d is dropped and y starts idle.
  const merged = mergePositionsWithNewItems(parse('a b c d'), items, { start: 0, end: 2 }, -1);
  expect(print(merged)).toBe('a x+ b c y');
});
