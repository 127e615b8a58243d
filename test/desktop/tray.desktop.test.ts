/*
 * Operates the application through its tray icon in a real panel: restoring, opening the new-task
 * window, setting the login item and quitting. Results are read from outside where possible, in
 * the taskbar, the autostart folder and the exit code, and otherwise from the application's own
 * state. The last test adds and removes the panel while the application runs.
 */
import { existsSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import type { RunningApplication } from '../app/launchApplication';
import { createDataFolder, createTestAccount, startApplication } from '../app/startApplication';
import {
  expectActive,
  expectMinimized,
  expectWindows,
  focusMainWindow,
  MAIN,
  NEW_TASK,
  startBareDesktop,
  startDesktop,
  startOnDesktop,
  TERMINAL,
} from './startDesktop';

// The keys that choose each item in the tray icon's menu.
const OPEN = ['Home', 'Return'];
const QUIT = ['End', 'Return'];
/**
 * Up from the last item reaches the one above it, Right opens its submenu, and Return takes the
 * first entry there. A new item at the end of the menu would shift this.
 */
const LAUNCH_ON_LOGIN = ['End', 'Up', 'Right', 'Return'];
const KEEP_IN_BACKGROUND = ['End', 'Up', 'Right', 'End', 'Return'];

/**
 * Compares only the properties named in `state`, for the first window that the application lists.
 */
async function expectMainWindow({ desktop }: RunningApplication, state: object): Promise<void> {
  await expect.poll(async () => (await desktop.getState()).windows[0]).toMatchObject(state);
}

test('the tray brings a closed window back to its place, opens the new-task window and quits', async () => {
  const desktop = await startDesktop();
  const { application, window } = await startOnDesktop(desktop);
  await desktop.waitForTrayIcon();
  // The numbers are gravity, x, y, width and height.
  await desktop.run('wmctrl', '-ir', window.id, '-e', '0,120,90,1100,600');
  await expect.poll(() => desktop.waitForWindow(MAIN)).toMatchObject({ bounds: { width: 1100 } });
  // Read again after the move, as `window` still holds the bounds from the start.
  const { bounds } = await desktop.waitForWindow(MAIN);
  // It must not come back in full screen, where it would cover the panel.
  await focusMainWindow(desktop, application);
  await desktop.press('F11');
  // Full screen must have taken effect before the window is closed, or the test would prove
  // nothing about it.
  await expect.poll(async () => (await desktop.waitForWindow(MAIN)).bounds.width).toBeGreaterThan(1100);
  await desktop.close(window);
  // With another program's window open, the main window has to come to the front by itself, and
  // quitting must leave the other one alone.
  await desktop.startTerminal();
  await expectWindows(desktop, TERMINAL);

  await desktop.chooseInTrayMenu(...OPEN);
  await expectActive(desktop, MAIN);
  expect((await desktop.waitForWindow(MAIN)).bounds).toEqual(bounds);
  await expectMainWindow(application, { isFocused: true });

  await desktop.clickTray('left');
  await expectActive(desktop, NEW_TASK);

  await desktop.chooseInTrayMenu(...QUIT);
  await expect.poll(() => application.process.exitCode).toBe(0);
  await expectWindows(desktop, TERMINAL);
});

test('the tray sets the login item, and a start in the background leaves no window', async () => {
  const desktop = await startDesktop();
  // Every start in this test shares the data folder, which carries the settings from one run to
  // the next.
  const options = { account: await createTestAccount(), dataFolder: createDataFolder() };
  const { application } = await startOnDesktop(desktop, options);
  const hasLoginItem = () => existsSync(join(desktop.home, '.config/autostart/velmo.desktop'));
  await desktop.chooseInTrayMenu(...LAUNCH_ON_LOGIN);
  await expect.poll(hasLoginItem).toBe(true);
  await desktop.chooseInTrayMenu(...KEEP_IN_BACKGROUND);
  await desktop.chooseInTrayMenu(...QUIT);
  await expect.poll(() => application.process.exitCode).toBe(0);

  // The first of these starts opens its window together with Chromium, and the second one afterwards.
  for (const isEnabled of [false, true]) {
    const restarted = await startApplication({ ...options, desktop });
    await restarted.page.getByRole('main').waitFor({ timeout: 120_000 });
    await expectWindows(desktop);
    // The item toggles. The first run left it on, so the first round removes the file and the
    // second writes it again.
    await desktop.chooseInTrayMenu(...LAUNCH_ON_LOGIN);
    await expect.poll(hasLoginItem).toBe(isEnabled);
    await desktop.chooseInTrayMenu(...OPEN);
    await expectActive(desktop, MAIN);
    await restarted.stop();
  }
});

test('a closed window waits in the taskbar whenever no panel shows the tray', async () => {
  const desktop = await startBareDesktop();
  const { application, window } = await startOnDesktop(desktop);
  await expect.poll(application.readLog).toContain('No panel shows tray icons');
  await desktop.close(window);
  // Without a tray icon to bring it back, the window is minimised instead of leaving the taskbar.
  await expectMinimized(desktop, application);

  const stopPanel = await desktop.startPanel();
  // Once a panel shows the icon, the minimised window leaves the taskbar too.
  await expectWindows(desktop);
  await desktop.chooseInTrayMenu(...OPEN);
  await expectActive(desktop, MAIN);
  await desktop.close(window);
  await expectWindows(desktop);

  await stopPanel();
  // When the panel goes, the hidden window must return to the taskbar, or nothing could reach it.
  await expectWindows(desktop, MAIN);
  await expectMinimized(desktop, application);
  await desktop.activate(window);
  await expectMainWindow(application, { isVisible: true });
});
