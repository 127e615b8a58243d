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

test('runs once with the arguments of the last call', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled('b');
  expect(write).not.toHaveBeenCalled();

  vi.runAllTimers();
  expect(write.mock.calls).toEqual([['b']]);
});

test('flush runs the pending call immediately and only once', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled.flush();
  throttled.flush();
  vi.runAllTimers();
  expect(write.mock.calls).toEqual([['a']]);
});

test('flush does nothing after cancel', () => {
  const throttled = idleCallbackThrottle(write);
  throttled('a');
  throttled.cancel();
  throttled.flush();
  vi.runAllTimers();
  expect(write).not.toHaveBeenCalled();
});
