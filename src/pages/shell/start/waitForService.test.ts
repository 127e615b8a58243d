/*
 * Runs `refreshUser` and `waitForFirstSync` against a fake desktop with fake timers, so that
 * outages, retries and grace periods of many seconds pass at once. `start` signs a user in without
 * details, after which the tests replace the refresh command or broadcast connectivity events. The
 * advanced times are derived from the delays in waitForService.ts, so a change there means working
 * out these numbers again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { FakeDesktop, rejectWith } from '../../../../test/pages/FakeDesktop';
import { createVelmoDesktopBridge } from '../../../bridge/createVelmoDesktopBridge';
import { I18nLocaleLoader } from '../../../i18n/locale/I18nLocaleLoader';
import { AuthStatusCode } from '../../../model/enums/AuthStatusCode';
import { DesktopIpcAction } from '../../../model/ipc/DesktopIpcAction';
import type { ServiceFailureError } from './ServiceFailureError';
import { refreshUser, waitForFirstSync } from './waitForService';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function start({ isOnline = true } = {}) {
  const desktop = new FakeDesktop();
  desktop.isOnline = isOnline;
  desktop.signIn();
  // With details at hand, `refreshUser` would return after a failure instead of throwing.
  desktop.userDetails = null;
  const bridge = createVelmoDesktopBridge(desktop);
  await bridge.syncLoaded;
  const i18nLocaleLoader = await I18nLocaleLoader.create({ detectedLocale: 'en', storage: bridge.storage });
  const auth = await bridge.createAuth(i18nLocaleLoader);
  const reportSync = (event: { isOnline: boolean; isSyncing: boolean }) =>
    desktop.broadcast(DesktopIpcAction.SYNC_EVENT, {
      type: 'connectivity-change',
      event: { type: 'connectivity-change', lastUpdate: 0, ...event },
      storeConfig: {},
    });
  return { desktop, auth, bridge, sync: bridge.sync, reportSync };
}

test('a start without any response ends as soon as the sync engine reports an outage', async () => {
  const { desktop, auth, bridge, sync, reportSync } = await start();
  desktop.commands.refreshUserFromServer = () => new Promise(() => {});
  for (const wait of [() => refreshUser(auth, bridge), () => waitForFirstSync(sync)]) {
    // The expectation is attached before time advances, because the rejection would otherwise
    // occur while nothing handles it.
    const failure = expect(wait()).rejects.toMatchObject({ name: 'NetworkOfflineError' });
    // The second round needs its own event although the engine is already offline:
    // `waitForFirstSync` passes no `syncLoaded`, so it doesn't check the state at its start.
    reportSync({ isOnline: false, isSyncing: true });
    await vi.advanceTimersByTimeAsync(2000);
    await failure;
  }
});

test('a page that is reloaded during an outage does not wait for the request to time out', async () => {
  const { desktop, auth, bridge } = await start({ isOnline: false });
  desktop.commands.refreshUserFromServer = () => new Promise(() => {});
  // No event is broadcast here. The check after `syncLoaded` finds the engine offline and starts
  // the 2000 ms.
  const failure = expect(refreshUser(auth, bridge)).rejects.toMatchObject({ name: 'NetworkOfflineError' });
  await vi.advanceTimersByTimeAsync(2000);
  await failure;
});

test('after an error, the service is asked again less and less often, until it responds', async () => {
  const { desktop, auth, bridge } = await start();
  desktop.commands.refreshUserFromServer = rejectWith(AuthStatusCode.INTERNAL_SERVER_ERROR);
  const error = await refreshUser(auth, bridge).catch((error) => error as ServiceFailureError);
  const onRecovery = vi.fn();
  void error?.recovery.then(onRecovery);

  // The first request is followed by retries after 5, 10, 20 and 30 s, thus at 5, 15, 35 and 65 s,
  // which makes five requests. The doubled delay of 40 s is capped at 30 s.
  await vi.advanceTimersByTimeAsync(66_000);
  expect(desktop.sent).toHaveLength(5);
  expect(onRecovery).not.toHaveBeenCalled();

  desktop.commands.refreshUserFromServer = () => {};
  // The next retry is due at 95 s, and this reaches 96 s.
  await vi.advanceTimersByTimeAsync(30_000);
  expect(onRecovery).toHaveBeenCalled();
});

test('a first sync that fails again after a long retry ends the wait, and a later one is the recovery', async () => {
  const { desktop, sync, reportSync } = await start();
  const onFailure = vi.fn((error: ServiceFailureError) => error);
  const waiting = waitForFirstSync(sync).catch(onFailure);
  // The end of this run starts a timer of 7000 ms and shortens the grace for later runs to 2000
  // ms. The run that begins after 5000 ms cancels the timer, so the next 30 s bring no failure.
  for (const isSyncing of [true, false]) reportSync({ isOnline: true, isSyncing });
  await vi.advanceTimersByTimeAsync(5000);
  reportSync({ isOnline: true, isSyncing: true });
  await vi.advanceTimersByTimeAsync(30_000);
  expect(onFailure).not.toHaveBeenCalled();

  reportSync({ isOnline: true, isSyncing: false });
  await vi.advanceTimersByTimeAsync(2000);
  expect(onFailure).toHaveBeenCalled();
  const error = await waiting;

  const event = { type: 'first-sync', duration: 1 };
  desktop.broadcast(DesktopIpcAction.SYNC_EVENT, { type: 'first-sync', event, storeConfig: {} });
  // `recovery` is the promise created when the wait began. Its listener outlives the failure, so
  // this event still resolves it.
  await expect(error?.recovery).resolves.toBeUndefined();
});
