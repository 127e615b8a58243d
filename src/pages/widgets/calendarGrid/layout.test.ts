/*
 * Pins down how calendar items are arranged. Timed items become boxes measured in fractions of the
 * column, and the width that other boxes cover is then worked out from the same list of boxes.
 * All-day rows are checked as lists of lanes, where items in one lane don't share a day. Intervals
 * are written in hours from one midnight, so negative hours fall on the day before and hours above
 * 24 on later days.
 */
import { expect, test, vi } from 'vitest';
import { VelmoErrorReporter } from '../../../model/VelmoErrorReporter';
import { computeAllDayLayout } from './computeAllDayLayout';
import { computeSlottedBoxes, getCoveredWidth } from './dayLayout';

const DAY = new Date(2026, 2, 10).getTime();
const HOUR = 3_600_000;

/** Creates an interval from two hours, which may exceed 24. */
const at = (start: number, end: number) => ({
  startDateTime: DAY + start * HOUR,
  endDateTime: DAY + end * HOUR,
});

// Each expected pair is the left edge and the width, where 1 is the whole column. Two items that
// start together begin at 0 and 0.5, but the first is widened to 0.8495 and runs under the second.
// An item from the day before is treated as if it started at midnight, so it gives the same
// numbers.
test.each([
  ['one item takes the whole width', [at(9, 10)], [[0, 1]]],
  [
    'items that only touch',
    [at(9, 9.5), at(9.5, 10)],
    [
      [0, 1],
      [0, 1],
    ],
  ],
  [
    'two that start together',
    [at(9, 10), at(9, 10)],
    [
      [0, 0.8495],
      [0.5, 0.5],
    ],
  ],
  [
    'three that start together',
    [at(9, 10), at(9, 10), at(9, 10)],
    [
      [0, 0.7217],
      [0.3333, 0.6131],
      [0.6667, 0.3333],
    ],
  ],
  [
    'one from the day before and one that starts at midnight',
    [at(-2, 2), at(0, 1)],
    [
      [0, 0.8495],
      [0.5, 0.5],
    ],
  ],
  [
    'a later item is indented over a longer one',
    [at(9, 11), at(10, 11)],
    [
      [0, 1],
      [0.05, 0.95],
    ],
  ],
  [
    '45 minutes apart',
    [at(9, 11), at(9.75, 11)],
    [
      [0, 1],
      [0.05, 0.95],
    ],
  ],
  [
    'one column holds two items',
    [at(10, 10.5), at(9, 12), at(9.1, 9.7)],
    [
      [0, 0.8495],
      [0.5, 0.5],
      [0.05, 0.95],
    ],
  ],
])('timed items: %s', (_, items, expected) => {
  const boxes = computeSlottedBoxes(items, at(0, 24));
  // Four decimals keep the expected values readable and hide floating-point noise.
  const round = (value: number) => Math.round(value * 10_000) / 10_000;
  expect(boxes.map(({ left, width }) => [round(left), round(width)])).toEqual(expected);
});

// The covered part is the overlap at the right end: a box from 0 to 0.8495 with a neighbour
// starting at 0.5 loses 0.3495. A neighbour that starts 24 minutes later covers nothing.
test.each([
  ['nothing, if the items are apart', [at(9, 10), at(10, 11)], [0, 0]],
  ['the end of the earlier one of two that start together', [at(9, 10), at(9, 10)], [0.3495, 0]],
  ['the end of the one from the day before', [at(-2, 2), at(0, 1)], [0.3495, 0]],
  ['nothing, if the other item starts below the title', [at(9, 10), at(9.4, 10)], [0, 0]],
])('other items cover %s', (_, items, expected) => {
  const boxes = computeSlottedBoxes(items, at(0, 24));
  expect(boxes.map((box) => Math.round(getCoveredWidth(box, boxes) * 10_000) / 10_000)).toEqual(expected);
});

test('later columns are drawn above earlier ones, at the time of their items', () => {
  const boxes = computeSlottedBoxes([at(6, 12), at(6, 9)], at(0, 24));
  // Positions are fractions of the 24 hours: 6:00 is 6 / 24 = 0.25, and three hours are 0.125.
  expect(boxes).toMatchObject([
    { top: 0.25, height: 0.25, zIndex: 11 },
    { top: 0.25, height: 0.125, zIndex: 21 },
  ]);
});

test('items of the same day get a lane each: first those of several days, then the others by time', () => {
  // `long` runs until 16:00 on the second day. `tomorrow` is at 2:00 on the third, so both fit in
  // one lane.
  const [short, other, long, tomorrow] = [at(8, 9), at(18, 21), at(10, 40), at(50, 51)];
  const endsAtFirstMidnight = at(-5, 0);
  const layout = computeAllDayLayout(
    [other, short, long, tomorrow, at(-9, -5), endsAtFirstMidnight],
    at(0, 72),
  );
  // The item that ended before the range is gone, while the one that ends exactly at its start is
  // kept, in the last lane.
  expect(layout).toEqual([[long, tomorrow], [short], [other], [endsAtFirstMidnight]]);
});

test('a whole day comes before the hours of that day', () => {
  // The whole day has equal start and end times here, so the flag and not the length puts it
  // first.
  const [hour, day] = [at(9, 10), { ...at(0, 0), isAllDay: true }];
  expect(computeAllDayLayout([hour, day], at(0, 24))).toEqual([[day], [hour]]);
});

test('a task due just before midnight takes only its own day, in the order of the times', () => {
  // `late` runs from 23:45 to 0:15. Counted as two days, it would come before `early` and collide
  // with `tomorrow`.
  const [late, early, tomorrow] = [{ ...at(23.75, 24.25), type: 'task' as const }, at(8, 9), at(33, 34)];
  expect(computeAllDayLayout([late, early, tomorrow], at(0, 72))).toEqual([[early, tomorrow], [late]]);
});

test('an item that ends before it starts is reported and left out', () => {
  const report = vi.spyOn(VelmoErrorReporter, 'captureException').mockReturnValue('');
  // The valid item must still be laid out, so one bad record doesn't empty the row.
  expect(computeAllDayLayout([at(5, 4), at(1, 2)], at(0, 24))).toEqual([[at(1, 2)]]);
  expect(report).toHaveBeenCalledOnce();
});
