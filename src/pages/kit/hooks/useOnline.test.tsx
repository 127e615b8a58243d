import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { useOnline } from './useOnline';

const fetchPing = vi.fn<typeof fetch>();

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('fetch', fetchPing);
});

afterEach(() => {
  cleanup();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test('reports offline only while the browser is offline and the service is unreachable', async () => {
  const onLine = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(true);
  const { result } = renderHook(() => useOnline());
  expect(fetchPing).not.toHaveBeenCalled();

  fetchPing.mockRejectedValue(new TypeError('Failed to fetch'));
  onLine.mockReturnValue(false);
  await act(async () => window.dispatchEvent(new Event('offline')));
  expect(result.current).toBe(false);

  fetchPing.mockResolvedValue(new Response(null, { status: 500 }));
  await act(() => vi.advanceTimersByTimeAsync(1000));
  expect(result.current).toBe(true);
});
