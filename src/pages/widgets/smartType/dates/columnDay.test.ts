/*
 * Checks that `moveToColumnDay` moves a bare time of day to the column's day, but keeps a
 * detection that names its own day, has no column or would land in the past.
 */
import { expect, test } from 'vitest';
import { moveToColumnDay } from './columnDay';

/** A Tuesday. */
const at = (day: number, hours: number, minutes = 0) => new Date(2026, 11, day, hours, minutes).getTime();
/**
 * Passed in as the current time, so 10am on the 29th has already gone by.
 */
const NOW = at(29, 11);

test.each([
  ['at 15:00', at(29, 15), at(31, 0), at(31, 15)],
  ['10am', at(30, 10), at(31, 0), at(31, 10)],
  ['um 9.30 Uhr', at(30, 9, 30), at(31, 0), at(31, 9, 30)],
  // The column of today, where this time has passed.
  ['10am', at(30, 10), at(29, 11), at(30, 10)],
  ['tomorrow 10am', at(30, 10), at(31, 0), at(30, 10)],
  ['Wed 10am', at(30, 10), at(31, 0), at(30, 10)],
  ['12/30 10am', at(30, 10), at(31, 0), at(30, 10)],
  ['10am', at(30, 10), null, at(30, 10)],
])('"%s" (%i) in the column of %o is %i', (querySlice, timestamp, columnDay, expected) => {
  const found = { querySlice, startIndex: 0, endIndex: querySlice.length, timestamp, grain: 'hour' };
  expect(moveToColumnDay(found, columnDay, NOW).timestamp).toBe(expected);
});
