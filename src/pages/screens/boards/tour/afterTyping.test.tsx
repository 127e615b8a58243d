/*
 * Checks the timing of afterTyping with fake timers, so that seconds of waiting pass at once.
 */
import { fireEvent } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { afterTyping } from './afterTyping';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

test('waits until the user has paused typing, and starts once', () => {
  const start = vi.fn();
  afterTyping(start);
  // The first key comes at 900 ms, before the start delay of 1000 is over, and the later gaps of
  // 900 stay below the pause of 2000.
  for (const key of 'Papers') {
    vi.advanceTimersByTime(900);
    fireEvent.keyDown(document.body, { key });
  }
  expect(start).not.toHaveBeenCalled();
  vi.advanceTimersByTime(3000);
  // A key after the start must not set a new timer.
  fireEvent.keyDown(document.body, { key: 'a' });
  vi.advanceTimersByTime(3000);
  expect(start).toHaveBeenCalledOnce();
});

test('does nothing after it has been cancelled', () => {
  const start = vi.fn();
  const cancel = afterTyping(start);
  fireEvent.keyDown(document.body, { key: 'a' });
  cancel();
  vi.advanceTimersByTime(5000);
  expect(start).not.toHaveBeenCalled();
});
