/*
 * Checks where a thumbnail rests in a corner and which corner a dropped one moves to.
 */
import { expect, test } from 'vitest';
import { findNearestCorner, getCornerPoint } from './stickyCorners';

const SIZE = { width: 240, height: 135, distance: 20 };
const VIEWPORT = { width: 1200, height: 800 };

test('a thumbnail keeps its distance from the edges of the window', () => {
  expect(getCornerPoint('bottom-right', SIZE, VIEWPORT)).toEqual({ x: 940, y: 645 });
  expect(getCornerPoint('top-left', SIZE, VIEWPORT)).toEqual({ x: 20, y: 20 });
});

// The points are the thumbnail's top left. Halfway is x (20 + 940) / 2 = 480 and y (20 + 645) / 2
// = 332.5, and ties go right and down.
test.each([
  [479, 332, 'top-left'],
  [480, 332, 'top-right'], // halfway between left and right
  [479, 332.5, 'bottom-left'], // halfway between top and bottom
  [2000, -50, 'top-right'],
])('a thumbnail dropped at %d, %d moves to the corner %s', (x, y, corner) => {
  expect(findNearestCorner({ x, y }, SIZE, VIEWPORT)).toBe(corner);
});
