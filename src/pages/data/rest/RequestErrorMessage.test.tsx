import { act, cleanup, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { createStoreWrapper } from '../../../../test/pages/createStoreWrapper';
import { HttpError } from '../../../model/errors/HttpError';
import { NetworkOfflineError } from '../../../model/errors/NetworkOfflineError';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import { errorNotification } from '../../kit/toasts/errorNotification';
import { useMiniToastNotifications } from '../../kit/toasts/MiniToastNotificationsContext';
import { MiniToastNotificationsProvider } from '../../kit/toasts/MiniToastNotificationsProvider';
import { RequestErrorMessage } from './RequestErrorMessage';
import { ERROR_MAX_SHARED_BOARDS } from './serviceErrorCodes';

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

test('whoever has lost the right to do something is not asked to try again', async () => {
  const { wrapper } = await createStoreWrapper({});
  const refuse = (errorCode: number) => new HttpError(new Response(null, { status: 403 }), errorCode);
  render(<RequestErrorMessage error={refuse(0)} />, { wrapper });
  expect(screen.getByText('You do not have the permission for this operation')).toBeDefined();
  render(<RequestErrorMessage error={refuse(ERROR_MAX_SHARED_BOARDS)} />, { wrapper });
  expect(screen.getAllByText('You do not have the permission for this operation')).toHaveLength(1);
});
