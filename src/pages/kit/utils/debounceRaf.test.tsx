import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { debounceRaf } from './debounceRaf';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('runs once per frame with the arguments of the last call, unless cancelled', () => {
  const run = vi.fn();
  const debounced = debounceRaf(run);
  debounced('a');
  debounced('b');
  vi.advanceTimersToNextFrame();
  debounced('c');
  debounced.cancel();
  vi.advanceTimersToNextFrame();
  debounced('d');
  vi.advanceTimersToNextFrame();
  expect(run.mock.calls).toEqual([['b'], ['d']]);
});
