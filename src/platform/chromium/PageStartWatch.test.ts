/*
 * Runs the watch on a fake clock against pages that count as started only within a given time
 * span, and counts the reported failures.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { PageStartWatch } from './PageStartWatch';

const TIMEOUT = 5000;

test.each([
  [
    'that never starts is ended',
    { startsAfter: Number.POSITIVE_INFINITY, losesMessageAfter: 0, failures: 1 },
  ],
  [
    'whose message is lost while it starts is ended',
    { startsAfter: 500, losesMessageAfter: 800, failures: 1 },
  ],
  [
    'that has started is left alone if a message is lost later',
    { startsAfter: 500, losesMessageAfter: 2500, failures: 0 },
  ],
])('a page %s', (_, { startsAfter, losesMessageAfter, failures }) => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const onFailure = vi.fn();
  // Checks come every 1000 ms. The third page counts as started at 1000 and 2000, so the second
  // check ends the watch before the loss at 2500.
  const hasStarted = () => performance.now() >= startsAfter && performance.now() < losesMessageAfter;
  new PageStartWatch(TIMEOUT, () => false, hasStarted).start(onFailure);
  vi.advanceTimersByTime(TIMEOUT * 3);
  expect(onFailure).toHaveBeenCalledTimes(failures);
});
