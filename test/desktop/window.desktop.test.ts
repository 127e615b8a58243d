/*
 * Checks the application's windows as the window manager and the user see them: properties, keys,
 * focus, closing and size. Keys and clicks go through the display server, so Chromium and the
 * window manager handle them as they would a user's. The tests that need a tray start a full
 * desktop, and the others a bare one. Between steps, `focusMainWindow` makes sure that the next
 * key reaches the main window.
 */
import { writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { findChromium } from '../../scripts/findChromium.js';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import { createTestAccount } from '../app/startApplication';
import {
  expectMinimized,
  expectWindows,
  findNewTaskPage,
  focusMainWindow,
  MAIN,
  startBareDesktop,
  startDesktop,
  startOnDesktop,
} from './startDesktop';

/**
 * Keys that a browser answers itself, such as Ctrl+F for its search bar and F12 for its developer
 * tools.
 */
const BROWSER_KEYS = [
  'F1',
  'F3',
  'F7',
  'F12',
  'shift+Escape',
  'ctrl+shift+Delete',
  'ctrl+f',
  'ctrl+g',
  'ctrl+p',
  'ctrl+n',
  'ctrl+shift+i',
];

test('the window has its own class, icon and least size, and none of the browser’s features', async () => {
  const desktop = await startDesktop();
  const { application, window } = await startOnDesktop(desktop);
  const { page } = application;
  // The text after the last dot is the class, which is what desktops group windows by.
  expect(window.windowClass).toMatch(/\.Velmo$/);
  // The icon property starts with the width and height of its first image, and the format prints
  // just these two.
  const readIcon = () => desktop.run('xprop', '-id', window.id, '32c', ' $0 $1', '_NET_WM_ICON');
  await expect.poll(readIcon).toMatch(/ 128 128$/);
  await expect
    .poll(() => desktop.readProperty(window, 'WM_NORMAL_HINTS'))
    .toContain('minimum size: 1024 by 400');

  // Whatever the browser opens takes the focus, and with it the text that is typed next.
  await focusMainWindow(desktop, application);
  // The field covers the page and keeps its key events from bubbling up to the application's own
  // shortcuts, so what remains is the browser's reaction.
  const field = await page.evaluateHandle(() => {
    const input = document.body.appendChild(document.createElement('input'));
    input.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; z-index: 9999';
    input.addEventListener('keydown', (event) => event.stopPropagation());
    input.focus();
    return input;
  });
  // Ctrl+A makes the new text replace that of the previous round. If something else has the focus,
  // the text goes there and the poll runs out.
  const expectTypingArrives = async (text: string) => {
    await desktop.press('ctrl+a');
    await desktop.type(text);
    await expect.poll(() => field.inputValue()).toBe(text);
  };
  for (const keys of BROWSER_KEYS) {
    await desktop.press(keys);
    await expectTypingArrives(`after ${keys}`);
  }
  // Button 3 is the right one. A context menu of the browser would swallow the typing that
  // follows.
  await desktop.run('xdotool', 'mousemove', '--window', window.id, '300', '300', 'click', '3');
  await expectTypingArrives('after a right click');
  await expectWindows(desktop, MAIN);
});

test('the menu bar’s keys minimise, close, open the preferences and quit', async () => {
  const desktop = await startDesktop();
  const { application } = await startOnDesktop(desktop);
  await desktop.waitForTrayIcon();
  await focusMainWindow(desktop, application);
  await desktop.press('ctrl+m');
  await expectMinimized(desktop, application);

  await focusMainWindow(desktop, application);
  await desktop.press('ctrl+w');
  await expectWindows(desktop);

  await desktop.chooseInTrayMenu('Home', 'Return');
  await focusMainWindow(desktop, application);
  await desktop.press('ctrl+comma');
  // The main window and the preferences.
  await expect.poll(() => desktop.listWindows()).toHaveLength(2);
  await expect.poll(async () => (await desktop.getActiveWindow())?.title).toMatch(/Preferences/);

  await focusMainWindow(desktop, application);
  await desktop.press('ctrl+q');
  await expect.poll(() => application.process.exitCode).toBe(0);
});

test('the preferences window appears only once, with its content', async () => {
  const desktop = await startDesktop();
  const { application } = await startOnDesktop(desktop);
  await desktop.waitForTrayIcon();
  // The next new page is then the preferences window's.
  await findNewTaskPage(application);
  await focusMainWindow(desktop, application);
  let log = '';
  // With `-spy`, `xprop` prints the list of windows at once and again whenever the window manager
  // sets it.
  const spy = desktop.spawn('xprop', '-root', '-spy', '_NET_CLIENT_LIST');
  spy.stdout?.on('data', (text) => {
    log += text;
  });
  // The first line is the list before anything opens. Counting can't start without it.
  await expect.poll(() => log).not.toBe('');

  const countChanges = () => {
    const lists = log.trim().split('\n');
    // The list can be set again without a change, so only lines that differ from the one before
    // count. Lists A, A, B give 2, as the first has nothing before it.
    return lists.filter((list, index) => list !== lists[index - 1]).length;
  };
  const open = async () => {
    const before = countChanges();
    // Waiting starts before the key press, so the page can't appear unnoticed.
    const opened = application.page.context().waitForEvent('page');
    await desktop.press('ctrl+comma');
    const preferences = await opened;
    await preferences.getByRole('main').waitFor();
    await desktop.waitForWindow('Preferences');
    // A window that appears once changes the list once. One that appears, vanishes and appears
    // again changes it three times.
    const changes = countChanges() - before;
    // Closing it and returning to the main window lets the poll repeat the whole attempt from the
    // same state.
    await preferences.close();
    await expectWindows(desktop, MAIN);
    await focusMainWindow(desktop, application);
    return changes;
  };
  // On a busy computer, Chromium can display the window before Velmo has seen it, but not each time.
  await expect.poll(open, { timeout: 60_000 }).toBe(1);
});

test.each([
  ['starts', false],
  ['runs while Velmo starts', true],
])(
  'when a timer %s, its window leaves the focus in the main window until it is clicked',
  async (_, isRunning) => {
    const desktop = await startDesktop();
    const account = await createTestAccount({ seed: 'demo' });
    const { device } = account;
    // The timer starts through the account's device and not in the window, so no click or key of
    // this test moves the focus.
    const startTimer = () => device.post('/me/time_trackers/start', { cardId: device.all('card')[0]?.id });
    if (isRunning) await startTimer();
    const { application, window } = await startOnDesktop(desktop, { account });
    if (!isRunning) {
      await focusMainWindow(desktop, application);
      await startTimer();
    }
    // Any window in the taskbar besides the main one.
    const findTracker = async () => (await desktop.listWindows()).find(({ id }) => id !== window.id);
    // A window that is displayed while it loads is hidden again at first.
    const isShown = async () =>
      (await application.desktop.getState()).windows.some(
        ({ url, isVisible }) => url.startsWith(DesktopConfig.DESKTOP_TIME_TRACKER_MODAL_URI) && isVisible,
      );
    await expect.poll(isShown).toBe(true);
    await expect.poll(findTracker).toBeDefined();
    const getActiveId = async () => (await desktop.getActiveWindow())?.id;
    // Checked only after the timer's window is displayed, since that is the moment when it could
    // take the focus. The next line asks the page as well, as Chromium can disagree with the
    // window manager.
    await expect.poll(getActiveId).toBe(window.id);
    await expect.poll(() => application.page.evaluate(() => document.hasFocus())).toBe(true);

    const tracker = await findTracker();
    // The position is relative to the timer's window.
    await desktop.run('xdotool', 'mousemove', '--window', String(tracker?.id), '180', '20', 'click', '1');
    await expect.poll(getActiveId).toBe(tracker?.id);
  },
);

// Each row changes one variable of the application's environment. A panel runs in both cases, yet
// the closed window is expected to stay in the taskbar, minimised.
test.each([
  ['without a session bus', { DBUS_SESSION_BUS_ADDRESS: 'disabled:' }, 'The tray is not available'],
  ['on Wayland', { WAYLAND_DISPLAY: 'wayland-0' }, 'The hotkey works only inside Velmo'],
])(
  '%s, the terminal says what is missing and a closed window can be restored',
  async (_, environment, line) => {
    const desktop = await startBareDesktop();
    await desktop.startPanel();
    const { application, window } = await startOnDesktop(desktop, { environment });
    await expect.poll(application.readLog).toContain(line);
    await desktop.close(window);
    await expectMinimized(desktop, application);
    await focusMainWindow(desktop, application);
    await desktop.press('ctrl+q');
    await expect.poll(() => application.process.exitCode).toBe(0);
  },
);

test('without a tray, a window that came back unnoticed can be closed again', async () => {
  const desktop = await startBareDesktop();
  const { application, window } = await startOnDesktop(desktop);
  // A page reports no change if its window is restored just after it was minimised.
  await application.page.evaluate(() =>
    addEventListener('visibilitychange', (event) => event.stopPropagation(), { capture: true }),
  );
  // The first round minimises the window. The second restores it without the page's listeners
  // hearing of it, and closing must still minimise it again.
  for (let round = 0; round < 2; round++) {
    await desktop.activate(window);
    // The property is right even though the event is held back.
    await expect.poll(() => application.page.evaluate(() => document.hidden)).toBe(false);
    await desktop.close(window);
    await expectMinimized(desktop, application);
  }
});

test('the window fits a small scaled display', async () => {
  const desktop = await startBareDesktop();
  const program = join(desktop.home, 'scaled-chromium');
  // The wrapper passes all arguments on, and `exec` makes Chromium take over the script's process,
  // so signals and the exit code are Chromium's own.
  const script = `#!/bin/sh\nexec '${findChromium()}' --force-device-scale-factor=1.5 "$@"\n`;
  writeFileSync(program, script, { mode: 0o755 });
  await startOnDesktop(desktop, { environment: { CHROMIUM_PATH: program } });
  const measure = async () => (await desktop.waitForWindow(MAIN)).bounds;
  // At a scale of 1.5, a least width of 1024 would take 1536 pixels, more than the 1440 allowed
  // here. The window has to go below its usual minimum.
  await expect.poll(async () => (await measure()).width).toBeLessThanOrEqual(1440);
  expect((await measure()).height).toBeLessThanOrEqual(900);
});
