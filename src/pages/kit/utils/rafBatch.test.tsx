import { afterEach, beforeEach, expect, test, vi } from 'vitest';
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

test('a frame that nobody waits for any more is cancelled', () => {
  const callback = vi.fn();
  rafBatch(callback)();
  expect(vi.getTimerCount()).toBe(0);

  // The next one still gets its frame, whatever late releases do.
  const release = rafBatch(callback);
  vi.advanceTimersToNextFrame();
  rafBatch(callback);
  release();
  vi.advanceTimersToNextFrame();
  expect(callback).toHaveBeenCalledTimes(2);
});

test('a callback that fails keeps none of the others from running', () => {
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

test('in a covered window, which draws no frames, the callbacks run all the same', () => {
  vi.mocked(window.requestAnimationFrame).mockReturnValue(1);
  const callback = vi.fn();
  rafBatch(callback);
  vi.advanceTimersByTime(1000);
  expect(callback).toHaveBeenCalledOnce();
});
