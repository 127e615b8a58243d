import { act, cleanup, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { OfflineError } from './OfflineError';

test.each([
  ['reloads soon when the service can be reached again', [false, true], 2, false],
  ['neither pings nor reloads soon when the service responds but refused the start', [true, true], 1, true],
])('%s', async (_, responses, expectedPings, isPageShown) => {
  vi.useFakeTimers();
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    if (!responses.shift()) throw new TypeError('Failed to fetch');
    return new Response(null, { status: 503 });
  });
  onTestFinished(() => {
    cleanup();
    fetch.mockRestore();
    vi.useRealTimers();
  });
  render(<OfflineError />);
  for (const duration of [500, 900]) await act(() => vi.advanceTimersByTimeAsync(duration));
  expect(fetch).toHaveBeenCalledTimes(expectedPings);
  expect(screen.queryByRole('heading') !== null).toBe(isPageShown);
});
