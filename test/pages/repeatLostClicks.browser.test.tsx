/*
 * Checks against a fake locator that a click is repeated only if no `pointerdown` followed it, and
 * no more than once.
 */
import { expect, test, vi } from 'vitest';
import { repeatLostClicks } from './repeatLostClicks';

test.each([
  ['arrives', [true], 1],
  ['is lost', [false, true], 2],
  ['never arrives', [false, false], 2],
])('a click that %s is sent the right number of times', async (_, arrivals, count) => {
  // All calls share this iterator, so each takes the next outcome.
  const results = arrivals.values();
  const click = vi.fn(async () => {
    if (results.next().value) window.dispatchEvent(new PointerEvent('pointerdown'));
  });
  const locator = { click, dblClick: vi.fn() };
  repeatLostClicks(locator);
  await locator.click();
  expect(click).toHaveBeenCalledTimes(count);
});
