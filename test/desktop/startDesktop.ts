import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright';
import { expect, onTestFinished } from 'vitest';
import { isNewTaskPage, type LaunchOptions, type RunningApplication } from '../app/launchApplication';
import { createTestAccount, startApplication } from '../app/startApplication';
import { type DesktopWindow, TestDesktop } from './TestDesktop';

export const MAIN = 'Velmo';
export const NEW_TASK = 'Velmo - Add new task';
export const TERMINAL = 'Terminal';
/** In milliseconds. */
const STALL_TIMEOUT = 5000;

/** Starts a display, a session bus and a window manager for the current test. */
export async function startBareDesktop(): Promise<TestDesktop> {
  const desktop = await TestDesktop.create();
  onTestFinished(() => desktop.destroy());
  return desktop;
}

/** Also starts a panel and a notification daemon. */
export async function startDesktop(): Promise<TestDesktop> {
  const desktop = await startBareDesktop();
  await Promise.all([desktop.startPanel(), desktop.startNotificationDaemon()]);
  return desktop;
}

/** Launches the application signed in, and waits until its window shows the tasks. */
export async function startOnDesktop(
  desktop: TestDesktop,
  options: LaunchOptions = {},
): Promise<{ application: RunningApplication; window: DesktopWindow }> {
  const account = options.account ?? (await createTestAccount());
  const application = await startApplication({ ...options, account, desktop });
  application.page.context().setDefaultTimeout(120_000);
  await application.page.getByRole('main').waitFor();
  return { application, window: await desktop.waitForWindow(MAIN) };
}

/** Waits for the page of the new-task window, which is created some time after the start and is hidden at first. */
export async function findNewTaskPage({ page }: RunningApplication): Promise<Page> {
  const find = () => page.context().pages().find(isNewTaskPage);
  await expect.poll(find).toBeDefined();
  return find() as Page;
}

/** Waits until the taskbar has exactly these windows. */
export async function expectWindows(desktop: TestDesktop, ...titles: string[]): Promise<void> {
  const listTitles = async () => (await desktop.listWindows()).map(({ title }) => title).sort();
  await expect.poll(listTitles).toEqual(titles.sort());
}

export async function expectActive(desktop: TestDesktop, title: string): Promise<void> {
  await expect.poll(async () => (await desktop.getActiveWindow())?.title).toBe(title);
}

/** Also waits for the page, because Chromium lags behind the window manager. */
export async function expectMinimized(desktop: TestDesktop, { page }: RunningApplication): Promise<void> {
  const window = await desktop.waitForWindow(MAIN);
  await expect.poll(() => desktop.readProperty(window, 'WM_STATE')).toContain('Iconic');
  // Chromium must have noticed before the window is restored. But a page that is minimised while it draws a
  // frame can wait for that frame until it is restored, and then it never responds here.
  const isHidden = () => Promise.race([page.evaluate(() => document.hidden), wait(STALL_TIMEOUT, true)]);
  await expect.poll(isHidden).toBe(true);
}

/** Clicks the main window's taskbar button, and waits until its page receives keys. */
export async function focusMainWindow(desktop: TestDesktop, { page }: RunningApplication): Promise<void> {
  await desktop.activate(await desktop.waitForWindow(MAIN));
  await expect.poll(() => page.evaluate(() => !document.hidden && document.hasFocus())).toBe(true);
}
