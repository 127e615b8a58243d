/*
 * Moves a fake clock through one countdown to check pausing, resuming and the single end call.
 */
import { act, cleanup, render } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { RoundProgress } from './RoundProgress';

beforeEach(() => {
  vi.useFakeTimers();
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('the countdown stops while paused and calls onAnimationEnd only once', () => {
  const end = vi.fn();
  const ring = (paused: boolean) => <RoundProgress duration={4} paused={paused} onAnimationEnd={end} />;
  const { rerender } = render(ring(false));
  // Leaves 1000 ms of the 4000, which the minute spent paused must not use up.
  act(() => vi.advanceTimersByTime(3000));
  rerender(ring(true));
  act(() => vi.advanceTimersByTime(60_000));
  rerender(ring(false));
  act(() => vi.advanceTimersByTime(999));
  expect(end).not.toHaveBeenCalled();

  act(() => vi.advanceTimersByTime(1));
  // Once the countdown has ended, resuming must not start another timer.
  rerender(ring(true));
  rerender(ring(false));
  act(() => vi.advanceTimersByTime(60_000));
  expect(end).toHaveBeenCalledTimes(1);
});
