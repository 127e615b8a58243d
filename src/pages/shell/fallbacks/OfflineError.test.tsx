/*
 * Measures with fake timers how long `OfflineError` takes to reload the page, depending on whether
 * the first ping fails.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { expect, onTestFinished, test, vi } from 'vitest';
import { OfflineError } from './OfflineError';

// After one failed ping, 2500 is the delay of 1500 plus 1000 until a ping succeeds. Without a
// failure, the early delay of 5000 applies from the start.
test.each([
  ['soon after the service can be reached again', 1, 2500],
  ['later if the service could always be reached', 0, 5000],
])('reloads %s', async (_, failedPings, time) => {
  vi.useFakeTimers();
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => {
    // The count includes the current call: with `failedPings` at 1, the first call throws and the
    // second gets a response.
    if (fetch.mock.calls.length <= failedPings) throw new TypeError('Failed to fetch');
    // Even an error status proves that the service can be reached.
    return new Response(null, { status: 503 });
  });
  const reload = vi.fn();
  vi.stubGlobal('location', { reload });
  onTestFinished(() => {
    cleanup();
    fetch.mockRestore();
    vi.unstubAllGlobals();
    vi.useRealTimers();
  });
  render(<OfflineError />);
  await act(() => vi.advanceTimersByTimeAsync(0));
  expect(screen.queryByText(/currently offline/) === null).toBe(failedPings === 0);

  // Grows by 100 after each step, including the one that reloads; the limit ends the loop if no
  // reload comes.
  let elapsed = 0;
  // React renders only between the steps.
  for (; reload.mock.calls.length === 0 && elapsed < 10_000; elapsed += 100) {
    await act(() => vi.advanceTimersByTimeAsync(100));
  }
  expect(elapsed).toBe(time);
});
