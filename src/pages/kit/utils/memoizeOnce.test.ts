import { expect, test, vi } from 'vitest';
import { memoizeOnce } from './memoizeOnce';

test('caches only the most recent call', () => {
  const count = vi.fn((...parameters: unknown[]) => parameters.length);
  const memoized = memoizeOnce(count);
  const callsAfter = (...parameters: unknown[]) => {
    memoized(...parameters);
    return count.mock.calls.length;
  };

  expect(callsAfter(Number.NaN)).toBe(1);
  expect(callsAfter(Number.NaN)).toBe(1);
  expect(callsAfter(Number.NaN, undefined)).toBe(2);
  expect(callsAfter(Number.NaN)).toBe(3);
  memoized.clearCache();
  expect(callsAfter(Number.NaN)).toBe(4);
});
