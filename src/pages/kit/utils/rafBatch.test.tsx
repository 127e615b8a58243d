import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { afterPaint } from './afterPaint';
import { rafBatch } from './rafBatch';

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(window, 'requestAnimationFrame');
  vi.spyOn(window, 'cancelAnimationFrame');
});
afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

test('the callbacks of one frame run in order, each once', () => {
  const calls: string[] = [];
  rafBatch(() => {
    calls.push('a');
    rafBatch(() => calls.push('next frame'));
  });
  const release = rafBatch(() => calls.push('released'));
  rafBatch(() => calls.push('b'));
  release();

  vi.advanceTimersToNextFrame();
  expect(calls).toEqual(['a', 'b']);
  vi.advanceTimersToNextFrame();
  expect(calls).toEqual(['a', 'b', 'next frame']);
});

test('cancels the frame request when all its callbacks are cancelled', () => {
  const callback = vi.fn();
  rafBatch(callback)();
  expect(vi.getTimerCount()).toBe(0);

  // Cancelling a callback that has already run must not affect the next batch.
  const release = rafBatch(callback);
  vi.advanceTimersToNextFrame();
  rafBatch(callback);
  release();
  vi.advanceTimersToNextFrame();
  expect(callback).toHaveBeenCalledTimes(2);
});

test('a callback that throws does not keep the other callbacks from running', () => {
  const reportError = vi.fn();
  vi.stubGlobal('reportError', reportError);
  const callback = vi.fn();
  rafBatch(() => {
    throw new Error('broken');
  });
  rafBatch(callback);
  vi.advanceTimersToNextFrame();
  expect(callback).toHaveBeenCalledOnce();
  expect(reportError).toHaveBeenCalledWith(new Error('broken'));
  vi.unstubAllGlobals();
});

test.each([
  ['rafBatch', rafBatch],
  ['afterPaint', afterPaint],
])('%s still runs its callback in a hidden window, which renders no frames', (_, schedule) => {
  vi.mocked(window.requestAnimationFrame).mockReturnValue(1);
  const callback = vi.fn();
  schedule(callback);
  vi.advanceTimersByTime(1000);
  expect(callback).toHaveBeenCalledOnce();
});
