/*
 * Tests the application's windows as a user meets them: preferences, time tracker, pop-ups,
 * history, and recovery after a crash. The tests act through Playwright pages and through the
 * desktop object, which clicks menus, presses global shortcuts and reports the state of the
 * windows. openWindow ties the two together, as it returns a page only after the matching window
 * is visible. Focus is shared by all windows, so several tests bring a certain one to the front
 * before the next step.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import type { RunningApplication } from './launchApplication';
import { createTestAccount, startApplication } from './startApplication';

const {
  DESKTOP_URI: MAIN,
  DESKTOP_PREFERENCES_MODAL_URI: PREFERENCES,
  DESKTOP_TIME_TRACKER_MODAL_URI: TRACKER,
} = DesktopConfig;

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

/**
 * Matches by the beginning of the URL, so a window is found whatever follows its address. The
 * result is empty if none is open.
 */
async function findWindows({ desktop }: RunningApplication, address: string) {
  return (await desktop.getState()).windows.filter(({ url }) => url.startsWith(address));
}

/** In milliseconds. A window whose page doesn't report that it has rendered appears several seconds later. */
const SHOW_TIMEOUT = 2500;

async function openWindow(application: RunningApplication, open: () => Promise<unknown>): Promise<Page> {
  // Starts listening before it calls open, since a page that appears quickly would otherwise be
  // missed.
  const [opened] = await Promise.all([application.page.context().waitForEvent('page'), open()]);
  await opened.getByRole('main').waitFor();
  const isVisible = async () => (await findWindows(application, opened.url()))[0]?.isVisible;
  // The timeout is shorter than the fallback described above, so a page that never reports its
  // rendering fails here.
  await expect.poll(isVisible, { timeout: SHOW_TIMEOUT }).toBe(true);
  return opened;
}

test('the preferences window changes the global shortcut and turns it off', async () => {
  const application = await startApplication({ account: await createTestAccount() });
  const { desktop, page } = application;
  await page.getByRole('main').waitFor();
  const toggle = () => desktop.clickTrayMenu('Preferences');
  // Takes the full list of expected windows. Without arguments it expects an empty list, which
  // means that the window is closed.
  const expectPreferences = (...windows: object[]) =>
    expect.poll(() => findWindows(application, PREFERENCES)).toMatchObject(windows);

  const preferences = await openWindow(application, toggle);
  await expectPreferences({ isVisible: true, isFocused: true });
  await preferences.getByRole('button', { name: /Keyboard shortcut/ }).click();
  await preferences.keyboard.press('Control+Shift+K');
  await preferences.getByRole('button', { name: 'Enable shortcut for Quick Add: On' }).click();
  // A rejected call becomes its message as text, so polling can go on until the shortcut is gone.
  // The old and the new combination are both checked, because turning the feature off must release
  // either.
  await expect.poll(() => desktop.pressShortcut('alt+control+a').catch(String)).toMatch('No shortcut');
  await expect.poll(() => desktop.pressShortcut('control+shift+k').catch(String)).toMatch('No shortcut');

  // The menu item raises a window that is in the background, and closes one that has the focus.
  await desktop.clickTrayMenu('Open Velmo');
  // The focus has to be gone before the next toggle, which would otherwise close the window
  // instead of raising it.
  await expectPreferences({ isFocused: false });
  await toggle();
  await expectPreferences({ isFocused: true });
  await toggle();
  await expectPreferences();

  const reopened = await openWindow(application, toggle);
  await reopened.getByRole('button', { name: 'Enable shortcut for Quick Add: Off' }).click();
  // The call now resolves without a value, so the new combination is registered. The old one must
  // stay free, which shows that the choice outlived the closed window.
  await expect.poll(() => desktop.pressShortcut('control+shift+k').catch(String)).toBeUndefined();
  await expect(desktop.pressShortcut('alt+control+a')).rejects.toThrow('No shortcut');
});

test('on macOS, the preferences window switches launching on login', async () => {
  const application = await startApplication({ environment: { VELMO_OS: 'mac' } });
  const { desktop } = application;
  await application.page.getByRole('main').waitFor();
  const preferences = await openWindow(application, () =>
    desktop.clickApplicationMenu('Menu', 'Preferences'),
  );
  const row = preferences.getByRole('region', { name: 'Launch on login' });
  await row.getByRole('button', { name: 'Launch on login: Off' }).click();
  await row.getByRole('button', { name: 'Launch on login: On' }).waitFor();
  // The button alone could change without effect, so this checks the login item that the shell
  // reports.
  expect((await desktop.getState()).loginItem.openAtLogin).toBe(true);
});

test('the time-tracker window follows the running tracker, opens its card and stops it', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { device } = account;
  const [first, second] = device.all('card');
  if (!first || !second) throw new Error('The demo account has no cards');
  const application = await startApplication({ account });
  const { page } = application;
  await page.getByRole('main').waitFor();
  // While the main window is in the background, changes from other devices arrive only by slow polling.
  const focusMainWindow = () => application.desktop.clickTrayMenu('Open Velmo');
  // The tracker is started through the service and not in the page, so the window has to open in
  // response to a synced change. The main window comes to the front first so that the change
  // arrives quickly.
  const start = async (cardId: unknown) => {
    await focusMainWindow();
    return openWindow(application, () => device.post('/me/time_trackers/start', { cardId }));
  };
  // Pulls before reading, because the device sees only what it has synced.
  const findRunning = async () => {
    await device.pull();
    return device.all('user')[0]?.activeTimeTracker;
  };
  const question = page.getByRole('dialog', { name: 'Stop tracking?' });

  const tracker = await start(first.id);
  await expect
    .poll(() => findWindows(application, TRACKER))
    .toMatchObject([{ isVisible: true, bounds: { x: 1496, y: 724, width: 360, height: 260 } }]);
  // The array stays in the page, where the listener keeps adding to it. Each call of jsonValue
  // below reads its current content.
  const links = await page.evaluateHandle(() => {
    const received: object[] = [];
    const { deepLinks } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    deepLinks.onAction((action) => received.push(Object.fromEntries(action)));
    return received;
  });
  await tracker.getByRole('button', { name: String(first.name) }).click();
  // The whole list is compared, so a click that sent its action twice would fail.
  await expect.poll(() => links.jsonValue()).toEqual([{ action: 'opencard', cardid: first.id }]);

  // Just one stop request fails. The first click shows the message, and the second one stops the
  // tracker.
  await device.post('/__test/faults', { path: '/me/time_trackers/stop', times: 1, status: 500 });
  await tracker.getByRole('button', { name: 'Pause' }).click();
  await tracker.getByText('Please try again').waitFor();
  await tracker.getByRole('button', { name: 'Pause' }).click();
  await expect.poll(findRunning).toBeNull();
  await expect.poll(() => findWindows(application, TRACKER)).toEqual([]);
  // Pausing in the tracker window is already a decision, so closing it afterwards mustn't ask
  // again.
  expect(await question.count()).toBe(0);

  // Closing the window by hand asks whether to stop.
  const next = await start(second.id);
  await next.getByRole('button', { name: String(second.name) }).waitFor();
  await next.getByRole('button', { name: 'Close' }).dispatchEvent('click');
  await question.waitFor();
  // Closing the window alone doesn't stop the tracker. It runs on until the question is answered.
  expect(await findRunning()).toMatchObject({ cardId: second.id });
  await question.getByRole('button', { name: 'Stop tracking' }).click();
  await expect.poll(findRunning).toBeNull();

  // The main window keeps the focus, so stopping on another device closes the tracker at once.
  await start(first.id);
  await expect
    .poll(() => findWindows(application, TRACKER))
    .toMatchObject([{ isVisible: true, isFocused: false }]);
  await device.post('/me/time_trackers/stop', { cardId: first.id });
  await expect.poll(() => findWindows(application, TRACKER)).toEqual([]);
});

test("a picture-in-picture window stays open, and a frame's pop-up is closed without freezing the page", async () => {
  const { page } = await startApplication();
  await page.getByRole('textbox').waitFor();
  // The empty callback drops the window from the result, as evaluate can't hand a window over to
  // the test.
  await page.evaluate('documentPictureInPicture.requestWindow().then(() => {})');
  // Unlike the page, a frame opens its windows without asking the shell first.
  await page.evaluate(
    `void (popUp = document.body.appendChild(document.createElement('iframe')).contentWindow.open())`,
  );
  // The script above assigns popUp without declaring it, which makes it a global that this later
  // call can read.
  await expect.poll(() => page.evaluate('popUp.closed')).toBe(true);
  // Without a picture-in-picture window the expression gives undefined, so false means that it
  // exists and is open.
  expect(await page.evaluate('documentPictureInPicture.window?.closed')).toBe(false);
});

test('going back in the history ends at the first screen, not at a blank page', async () => {
  const { page } = await startApplication({ account: await createTestAccount() });
  await page.getByRole('main').waitFor();
  // A single entry leaves nothing to go back to.
  await expect.poll(() => page.evaluate(() => history.length)).toBe(1);
});

test('the page of a closed window comes back after a crash, and after another one when the window is opened', async () => {
  const application = await startApplication({ account: await createTestAccount() });
  const { desktop, page } = application;
  await page.getByRole('main').waitFor();
  await desktop.closeWindow(MAIN);
  // Playwright refuses to use a page that has crashed, even after it has loaded again.
  const session = await page.context().newCDPSession(page);
  // Asks the page over the debugging protocol. The value is undefined while the page has no
  // heading yet, so polling can continue.
  const readTitle = async () =>
    (await session.send('Runtime.evaluate', { expression: "document.querySelector('main h1')?.innerText" }))
      .result.value;
  // The command isn't awaited and its error is dropped, since a page that crashes may not answer
  // it.
  const crash = () => void session.send('Page.crash').catch(() => {});

  crash();
  await expect.poll(application.readLog).toContain('has crashed');
  await expect.poll(readTitle).toBe('All my tasks');
  // The page has loaded again, but the closed window mustn't reappear or take the focus because of
  // that.
  expect(await findWindows(application, MAIN)).toMatchObject([{ isVisible: false, isFocused: false }]);

  crash();
  // Splitting the log at two crash messages gives three parts. This waits for the second crash, as
  // the first message is still in the log.
  await expect.poll(() => application.readLog().split('has crashed')).toHaveLength(3);
  await desktop.clickTrayMenu('Open Velmo');
  await expect.poll(readTitle).toBe('All my tasks');
});
