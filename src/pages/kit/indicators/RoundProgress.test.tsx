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

test('the time that is left stands still while the ring is paused', () => {
  const end = vi.fn();
  const draw = (paused: boolean) => <RoundProgress duration={4} paused={paused} onAnimationEnd={end} />;
  const { rerender } = render(draw(false));
  act(() => vi.advanceTimersByTime(3000));
  rerender(draw(true));
  act(() => vi.advanceTimersByTime(60_000));
  rerender(draw(false));
  act(() => vi.advanceTimersByTime(999));
  expect(end).not.toHaveBeenCalled();

  act(() => vi.advanceTimersByTime(1));
  rerender(draw(true));
  rerender(draw(false));
  act(() => vi.advanceTimersByTime(60_000));
  expect(end).toHaveBeenCalledTimes(1);
});
