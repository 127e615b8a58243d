import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { idleCallbackThrottle } from './idleCallbackThrottle';

const write = vi.fn();

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  vi.useRealTimers();
  write.mockClear();
});

test('several calls run once, as the last one asked', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled('b');
  expect(write).not.toHaveBeenCalled();

  vi.runAllTimers();
  expect(write.mock.calls).toEqual([['b']]);
});

test('flushing runs at once and leaves nothing for later', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled.flush();
  throttled.flush();
  vi.runAllTimers();
  expect(write.mock.calls).toEqual([['a']]);
});

test('what was cancelled cannot be flushed', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled.cancel();
  throttled.flush();
  vi.runAllTimers();
  expect(write).not.toHaveBeenCalled();
});
