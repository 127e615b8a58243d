/*
 * Tests the background updater against a fake updater and fake messages, with fake timers in place
 * of real hours. `start` wires everything up and runs the initializer, which schedules its first
 * check after 1 ms. Each test then moves the clock to trigger checks, or emits events as a page
 * would, and looks at the broadcasts and the shared state.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DesktopUpdateApplicationConfig } from '../../model/ipc/DesktopUpdateApplicationConfig';
import type { ShellMessages, ShellUpdater } from '../../platform/DesktopShell';
import { EventListeners } from '../../platform/EventListeners';
import { DesktopSharedGlobalsRef } from './DesktopSharedGlobalsRef';
import {
  INTERVAL_CHECK,
  initializeDesktopUpdateApplicationMain,
} from './initializeDesktopUpdateApplicationMain';

const { INSTALL, REPORT_IF_READY, UPDATE_READY } = DesktopUpdateApplicationConfig;

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

function start({ version = '5.1.0', download = async () => {}, isMacPreCatalina = false } = {}) {
  // One emitter serves both the updater's events and the pages' messages, so a test can send
  // `INSTALL` or `REPORT_IF_READY` with `events.emit`.
  const events = new EventListeners();
  const updater = {
    installsOnQuit: true,
    check: vi.fn<ShellUpdater['check']>(async () => ({ version, download })),
    // Announces the quit and then fails, so the code under test first allows the window to close
    // and then has to take that back in its error handler.
    async quitAndInstall() {
      events.emit('before-quit-for-update');
      throw new Error('The installer is missing');
    },
    on: events.on.bind(events),
  } satisfies ShellUpdater;
  const broadcast = vi.fn();
  const onSend = events.on.bind(events) as ShellMessages['onSend'];
  const sharedGlobalsRef = new DesktopSharedGlobalsRef();
  const messages = { onSend, broadcast };
  initializeDesktopUpdateApplicationMain({ updater, messages, sharedGlobalsRef, isMacPreCatalina });
  return { updater, broadcast, events, sharedGlobalsRef };
}

// Before Catalina, `installsOnQuit` starts as false and becomes true only for a version that
// begins with "4.". Version 5.0.1 returns before the download, so nothing is broadcast either.
test.each([
  ['5.0.1', false],
  ['4.9.0', true],
])('on macOS before Catalina, whether version %s is accepted: %s', async (version, isAccepted) => {
  const { updater, broadcast } = start({ version, isMacPreCatalina: true });
  await vi.advanceTimersByTimeAsync(1);
  expect([updater.installsOnQuit, broadcast.mock.calls.length > 0]).toEqual([isAccepted, isAccepted]);
});

test('the next check waits for a slow download and follows a failed one', async () => {
  // Rejects after two intervals, which is longer than the normal gap between checks. A fixed
  // interval would start a second check during this download.
  const failSlowly = () =>
    new Promise<void>((_, reject) => setTimeout(reject, 2 * INTERVAL_CHECK, 'corrupt'));
  // Only the first download fails. Later calls fall back to the one that succeeds at once.
  const download = vi.fn(async () => {}).mockImplementationOnce(failSlowly);
  const { updater, broadcast } = start({ download });
  // The first check starts at 1 ms and fails two intervals later. The next follows one interval
  // after that, at three intervals plus 1 ms, so at exactly three intervals it is still 1 ms away.
  await vi.advanceTimersByTimeAsync(3 * INTERVAL_CHECK);
  expect(updater.check).toHaveBeenCalledOnce();
  expect(broadcast).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1);
  expect(broadcast).toHaveBeenCalledExactlyOnceWith(UPDATE_READY, { shouldUpdate: true });
});

test('a page that loads later is told about an update only once it is ready', async () => {
  const { events } = start();
  const page = { send: vi.fn() };
  // No timer has run yet, so nothing is ready and this request goes unanswered. The same request
  // after the first check gets the single expected reply.
  events.emit(REPORT_IF_READY, page);
  await vi.advanceTimersByTimeAsync(1);
  events.emit(REPORT_IF_READY, page);
  expect(page.send).toHaveBeenCalledExactlyOnceWith(UPDATE_READY, { shouldUpdate: true });
});

test('after a failed installation, closing the main window hides it again', async () => {
  const { events, sharedGlobalsRef } = start();
  const onChange = vi.fn();
  sharedGlobalsRef.onAllowCloseWindowByVersionUpdateChange(onChange);
  events.emit(INSTALL);
  // Matches the delay between the `INSTALL` message and the installation.
  await vi.advanceTimersByTimeAsync(300);
  // The flag is written twice, to true by the quit event and to false after the error, and each
  // write notifies the listener.
  expect(onChange).toHaveBeenCalledTimes(2);
  expect(sharedGlobalsRef.allowCloseWindowByVersionUpdate).toBe(false);
});

test('the pages stop offering an update that the feed has withdrawn', async () => {
  const { updater, broadcast } = start();
  await vi.advanceTimersByTimeAsync(1);
  updater.check.mockResolvedValue(undefined);
  // Two more checks run in this time. The first withdraws the update and broadcasts false; the
  // second finds nothing ready any more and stays silent.
  await vi.advanceTimersByTimeAsync(2 * INTERVAL_CHECK);
  expect(broadcast.mock.calls.map(([, { shouldUpdate }]) => shouldUpdate)).toEqual([true, false]);
});
