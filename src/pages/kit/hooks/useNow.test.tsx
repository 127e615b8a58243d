import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useNow } from './useNow';
import { useNow2 } from './useNow2';

const NOON = Date.UTC(2027, 2, 10, 12);
const HOUR = 3_600_000;

beforeEach(() => {
  vi.useFakeTimers({ now: NOON });
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

test('useNow advances from initialNow', () => {
  const { result } = renderHook(() => useNow({ initialNow: NOON - HOUR }));
  expect(result.current).toBe(NOON - HOUR);
  act(() => vi.advanceTimersByTime(60_000));
  expect(result.current).toBe(NOON - HOUR + 60_000);
});

test.each([0, -5, 1.5, Number.NaN])('useNow throws for an initialNow of %d', (initialNow) => {
  expect(() => renderHook(() => useNow({ initialNow }))).toThrow(`but received: \`${initialNow}\``);
});

test('all callers of useNow2 get the same time, regardless of their interval', () => {
  const slow = renderHook(() => useNow2(HOUR));
  const quick = renderHook(() => useNow2(5000));
  act(() => vi.advanceTimersByTime(5000));
  expect(quick.result.current).toBe(NOON + 5000);

  slow.rerender();
  expect(slow.result.current).toBe(NOON + 5000);
});

test('useNow2 shows the time soon after the computer has slept, and otherwise changes only once per interval', () => {
  const times = new Set<number>();
  renderHook(() => times.add(useNow2()));
  for (let second = 0; second < 150; second++) act(() => vi.advanceTimersByTime(1000));
  vi.setSystemTime(NOON + 20 * HOUR);
  act(() => vi.advanceTimersByTime(5000));
  expect([...times]).toEqual([NOON, NOON + 60_000, NOON + 120_000, NOON + 20 * HOUR + 5000]);
});
