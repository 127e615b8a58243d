/*
 * Follows `useSuggestions` through a failed retry, a taken suggestion and a successful retry, to
 * check which texts stay on offer and which count as rejected.
 */
import { act, cleanup, renderHook } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { useSuggestions } from './useSuggestions';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
});

test('a failed request for other suggestions leaves the previous ones to choose from', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const load = vi.fn(async (_rejected: readonly string[]) => ({ suggestions: ['Tent', 'Map'] }));
  const onAdd = vi.fn();
  const { result } = renderHook(() => useSuggestions({ load, onAdd, close: () => {} }));
  // Lets the request that starts on mount settle, so that the rejection below hits the retry.
  await act(async () => {});

  load.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  await act(async () => result.current.tryAgain());
  expect(result.current).toMatchObject({ suggestions: ['Tent', 'Map'], loading: false });
  expect(result.current.error).not.toBeNull();
  act(() => result.current.addSuggestions(['Map']));
  expect(onAdd).toHaveBeenCalledWith(['Map']);

  load.mockResolvedValueOnce({ suggestions: ['Stove'] });
  await act(async () => result.current.tryAgain());
  // Map was taken, so only Tent counts as rejected. The failed round added nothing to that list.
  expect(load.mock.lastCall?.[0]).toEqual(['Tent']);
  expect(result.current).toMatchObject({ suggestions: ['Stove'], error: null });
});
