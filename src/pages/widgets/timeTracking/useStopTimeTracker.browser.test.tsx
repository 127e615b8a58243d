/*
 * Checks in a browser how `useStopTimeTracker` treats failed requests, using a button that is
 * disabled while the stop is under way.
 */
import { screen, waitFor } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { renderWithBoard } from '../../../../test/pages/renderCardPane';
import { useStopTimeTracker } from './useStopTimeTracker';

function StopButton({ onStopped }: { onStopped: () => void }) {
  const { stop, isStopping } = useStopTimeTracker('card', onStopped);
  return (
    <button type="button" disabled={isStopping} onClick={stop}>
      Stop
    </button>
  );
}

// The columns are the case, the response status and the expected calls of `onStopped`. A 404
// counts as stopped, a 500 doesn't.
test.each([
  ['was stopped on another device', 404, 1],
  ['could not be stopped', 500, 0],
])('a tracker that %s', async (_, status, calls) => {
  const onStopped = vi.fn();
  await renderWithBoard(<StopButton onStopped={onStopped} />);
  const fetch = vi.mocked(window.fetch).mockImplementation(async () => new Response('{}', { status }));
  await userEvent.click(screen.getByRole('button', { name: 'Stop' }));
  expect(fetch).toHaveBeenCalled();
  // The button is enabled again only after `onStopped` would have been called, so the count below
  // is final.
  await waitFor(() =>
    expect(screen.getByRole<HTMLButtonElement>('button', { name: 'Stop' }).disabled).toBe(false),
  );
  expect(onStopped).toHaveBeenCalledTimes(calls);
});
