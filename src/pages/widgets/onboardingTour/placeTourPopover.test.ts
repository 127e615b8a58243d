/*
 * Checks where the popover goes for targets in different parts of a fixed window, in both text
 * directions.
 */
import { expect, test } from 'vitest';
import { placeTourPopover } from './placeTourPopover';

const VIEWPORT = { width: 1200, height: 800 };
const POPOVER = { width: 300, height: 200 };
const box = (left: number, top: number) => ({ left, top, right: left + 100, bottom: top + 50 });

// The first box ends at 150 and y is 180, a gap of 30. For the box at 700 the popover would end at
// 750 + 30 + 200 = 980, beyond the height of 800, so it goes above: 700 - 30 - 200 = 470.
test.each([
  ['beside and below', box(10, 100), false, { x: 165, y: 180, vertical: 'top', horizontal: 'start' }],
  ['above at the bottom', box(10, 700), false, { x: 165, y: 470, vertical: 'bottom', horizontal: 'start' }],
  ['before at the end', box(1000, 100), false, { x: 700, y: 180, vertical: 'top', horizontal: 'end' }],
  [
    'to the left, right to left',
    box(1000, 100),
    true,
    { x: 645, y: 180, vertical: 'top', horizontal: 'start' },
  ],
  ['at the edge without space', box(100, 100), true, { x: 55, y: 180, vertical: 'top', horizontal: 'end' }],
])('places the popover %s', (_, target, isRightToLeft, expected) => {
  expect(placeTourPopover(target, POPOVER, VIEWPORT, isRightToLeft)).toEqual(expected);
});
