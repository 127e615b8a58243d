import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from '../../kit/toasts/MiniToastNotificationsProvider';
import { RequestErrorMessage } from './RequestErrorMessage';

afterEach(() => {
  cleanup();
  vi.useRealTimers();
});

const OFFLINE = 'You’re offline. Try again when you’re back online';

function Page() {
  const toasts = useMiniToastNotifications();
  const fail = () => toasts.set(errorNotification(<RequestErrorMessage error={new NetworkOfflineError()} />));
  return (
    <button type="button" onClick={fail}>
      Download
    </button>
  );
}

test('when the user is back online, no message says any more that they are offline', async () => {
  const { wrapper, desktop } = await createStoreWrapper({});
  vi.useFakeTimers();
  const page = (
    <MiniToastNotificationsProvider>
      <Page />
    </MiniToastNotificationsProvider>
  );
  render(page, { wrapper });
  const listToastsAfter = async (change: () => void) => {
    act(change);
    await act(() => vi.advanceTimersByTimeAsync(1000));
    return screen.queryAllByRole('article').map((toast) => toast.querySelector('span')?.textContent);
  };
  const fail = () => screen.getByText('Download').click();
  expect(await listToastsAfter(fail)).toEqual([OFFLINE]);
  expect(await listToastsAfter(fail)).toEqual([OFFLINE]);
  const goOnline = () =>
    desktop.broadcast(DesktopIpcAction.SYNC_EVENT, {
      fromId: 'main',
      type: 'connectivity-change',
      event: { type: 'connectivity-change', isOnline: true, isSyncing: false, lastUpdate: 2 },
    });
  expect(await listToastsAfter(goOnline)).toEqual([]);
});
