/*
 * Checks when `LoadFailure` retries by itself, using connectivity events broadcast through a fake
 * desktop bridge.
 */
import { act, cleanup, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { afterEach, expect, test } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { LoadFailure } from './LoadFailure';

afterEach(cleanup);

/**
 * Keeps showing `LoadFailure` after a retry, so the number of attempts reveals any further one.
 */
function List() {
  const [attempts, setAttempts] = useState(1);
  return (
    <>
      <p>Attempt {attempts}</p>
      <LoadFailure onRetry={() => setAttempts((count) => count + 1)} />
    </>
  );
}

test('a list that failed to load is loaded again when the user is back online, and not after each sync', async () => {
  const { wrapper, desktop } = await createStoreWrapper({});
  render(<List />, { wrapper });
  // Only the third event follows an offline one, so it alone raises the count from 1 to 2. The
  // last two differ just in `lastUpdate`, as after a sync, and must not retry.
  const counts = [true, false, true, true, true].map((isOnline, lastUpdate) => {
    const event = { type: 'connectivity-change', isOnline, isSyncing: false, lastUpdate };
    act(() =>
      desktop.broadcast(DesktopIpcAction.SYNC_EVENT, { fromId: 'main', type: 'connectivity-change', event }),
    );
    return screen.getByText(/Attempt/).textContent;
  });
  expect(counts).toEqual(['Attempt 1', 'Attempt 1', 'Attempt 2', 'Attempt 2', 'Attempt 2']);
});
