import { expect, test } from 'vitest';
import { countFittingItems } from './IndicatorTray';

test.each([
  [[14, 14, 14], 60, 3],
  [[14, 14, 14], 57, 1],
  [[14, 14, 14], 35, 0],
  [[40], 39, 0],
  [[40], 40, 1],
  [[14, 60, 2], 60, 1], // the last item would fit, but items are never shown out of order
])('item widths %j in %i px: %i items fit', (widths, availableWidth, expected) => {
  expect(countFittingItems(widths, availableWidth, 14)).toBe(expected);
});
