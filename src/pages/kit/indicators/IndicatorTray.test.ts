import { expect, test } from 'vitest';
import { countFittingItems } from './IndicatorTray';

test.each([
  [[14, 14, 14], 60, 3],
  [[14, 14, 14], 57, 1],
  [[14, 14, 14], 35, 0],
  [[40], 39, 0],
  [[40], 40, 1],
  [[14, 60, 2], 60, 1], // a small one never jumps the queue
])('of the widths %j, %i px show %i', (widths, room, expected) => {
  expect(countFittingItems(widths, room, 14)).toBe(expected);
});
