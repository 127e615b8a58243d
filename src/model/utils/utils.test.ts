/*
 * Table-driven checks of small pure helpers for formatting, colours, platform detection, object
 * and array handling and card durations. They share no state, so each row or test stands alone,
 * and many rows sit on the boundary where a helper changes its answer.
 */
import { expect, test } from 'vitest';
import { areNullableObjectsShallowEqual, areObjectsShallowEqual } from '../../base/areObjectsShallowEqual';
import { filterMutableArray } from '../../base/filterMutableArray';
import { withoutIndex } from '../../base/withoutIndex';
import { cardDurationHelpers } from '../cards/cardDurationHelpers';
import { formatFileSize } from './formatFileSize';
import { getAvatarInitialsColor } from './getAvatarInitialsColor';
import { getOsDetails } from './getOsDetails';

// The unit is chosen before rounding: 1,073,741,823 bytes is one short of a gigabyte, so it stays
// in megabytes and 1023.999999 rounds up to 1024 MB.
test.each([
  [0, '0 KB'],
  [1, '1 B'],
  [1023, '1023 B'],
  [1024, '1 KB'],
  [1536, '1.5 KB'],
  [999_999, '976.56 KB'],
  [1_048_576, '1 MB'],
  [123_456_789, '117.74 MB'],
  [1_073_741_823, '1024 MB'],
  [1_073_741_824, '1 GB'],
])('formats %i bytes as %s', (bytes, expected) => {
  expect(formatFileSize(bytes)).toBe(expected);
});

test.each([
  ['', 'rgb(155, 155, 155)', 'dark'],
  ['A', 'rgb(200, 144, 356)', 'dark'],
  ['AB', 'rgb(200, 6, 419)', 'dark'],
  ['bj', 'rgb(227, 226, 231)', 'light'],
])('the initials "%s" get the colour %s (%s)', (initials, ...expected) => {
  // Spreading passes the characters as separate initials, while the rest parameter gathers colour
  // and tone into the expected pair.
  expect(getAvatarInitialsColor([...initials])).toEqual(expected);
});

// The second string contains both X11 and Linux, the third both Mac and iPhone, so these rows fail
// if the first match wins.
test.each([
  ['5.0 (Windows NT 10.0; Win64; x64)', 'Windows'],
  ['5.0 (X11; Linux x86_64)', 'Linux'],
  ['5.0 (iPhone; CPU iPhone OS 17_0 like Mac OS X)', 'iPhone'],
  ['5.0 (Haiku)', 'Unknown OS'],
])('detects %s as %s', (appVersion, expected) => {
  expect(getOsDetails(appVersion)).toBe(expected);
});

test('shallow equality compares keys and values by identity', () => {
  const list: string[] = [];
  expect(areObjectsShallowEqual({ a: 1, b: list }, { b: list, a: 1 })).toBe(true);
  expect(areObjectsShallowEqual({ a: list }, { a: [] })).toBe(false);
  // Both objects have one key with the value undefined, so only a check of the key names tells
  // them apart.
  expect(areObjectsShallowEqual({ a: undefined }, { b: undefined })).toBe(false);
  expect(areNullableObjectsShallowEqual(null, undefined)).toBe(false);
  expect(areNullableObjectsShallowEqual(null, null)).toBe(true);
});

test('withoutIndex removes the item at the index, or nothing for -1', () => {
  expect(withoutIndex(['a', 'b', 'c'], 1)).toEqual(['a', 'c']);
  // An index of -1 needs its own handling, because `splice` counts negative indexes from the end
  // and would remove 'a'.
  expect(withoutIndex(['a'], -1)).toEqual(['a']);
});

test('filterMutableArray filters in place and passes the original indexes', () => {
  const array = ['a', 'b', 'c', 'd'];
  // Indexes 1 and 3 are kept. Were the indexes to shift as items are removed, other letters would
  // survive.
  filterMutableArray(array, (_, index) => index % 2 === 1);
  expect(array).toEqual(['b', 'd']);
});

// Both end days count, so day 8 to day 10 gives 3. A due day before the start, or no start, gives
// undefined.
test.each([
  [8, 8, 1],
  [8, 10, 3],
  [10, 8, undefined],
  [null, 8, undefined],
])('a card from day %s to day %s has a duration of %s days', (start, due, expected) => {
  const day = (date: number | null) => date && { date: new Date(2021, 7, date, 23).getTime(), hasTime: true };
  expect(cardDurationHelpers.calculateDurationDaysByInfo(day(start) || null, day(due) || null)).toBe(
    expected,
  );
});
