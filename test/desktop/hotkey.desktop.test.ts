/*
 * Drives the application on a real X11 desktop to check the global hotkey and the new-task window
 * it opens. Keys go through the X server, so focus, stacking and key repeat are those a user would
 * meet. Playwright looks inside the page, the window manager's properties show the outside, and
 * the test account's device shows which tasks were really saved.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { createTestAccount } from '../app/startApplication';
import type { TestAccount } from '../app/TestAccount';
import {
  expectActive,
  expectWindows,
  findNewTaskPage,
  MAIN,
  NEW_TASK,
  startDesktop,
  startOnDesktop,
  TERMINAL,
} from './startDesktop';
import type { TestDesktop } from './TestDesktop';

const HOTKEY = 'ctrl+alt+a';

async function expectReadyForTyping(desktop: TestDesktop, form: Page): Promise<void> {
  await expectActive(desktop, NEW_TASK);
  // Matches while the field has the focus and is still empty, so text left over from an earlier
  // opening would time out here.
  await form.locator('textarea[placeholder="I want to…"]:focus:placeholder-shown').waitFor();
  await expect.poll(() => form.evaluate(() => document.hasFocus())).toBe(true);
  const window = await desktop.waitForWindow(NEW_TASK);
  await expect.poll(() => desktop.readProperty(window, '_NET_WM_STATE')).toContain('_NET_WM_STATE_ABOVE');
  await expect.poll(() => desktop.readProperty(window, '_NET_FRAME_EXTENTS')).toContain('= 0, 0, 0, 0');
}

async function readTitles({ device }: TestAccount): Promise<unknown[]> {
  // Tasks are added by the application, so the device has to fetch them before it can list them.
  await device.pull();
  return device.all('task').map(({ title }) => title);
}

test('the window is prepared in the background, and what is typed into it at once arrives whole', async () => {
  const desktop = await startDesktop();
  const terminal = await desktop.startTerminal();
  const account = await createTestAccount();
  const { application } = await startOnDesktop(desktop, { account });
  const form = await findNewTaskPage(application);
  await form.waitForLoadState();
  await desktop.activate(terminal);
  await expectWindows(desktop, MAIN, TERMINAL);

  const addTask = async (title: string) => {
    await desktop.press(HOTKEY);
    // Typing starts as soon as the window is active, without waiting for the field. Lost first
    // letters would change the title and fail the poll below.
    await expectActive(desktop, NEW_TASK);
    await desktop.type(title);
    await desktop.press('Return');
    await expect.poll(() => readTitles(account)).toContain(title);
    await expectActive(desktop, TERMINAL);
  };
  await addTask('Order the oak boards');
  // The next press has to create the window.
  const session = await form.context().newCDPSession(form);
  // Not awaited, because a crashed page may never answer the command.
  session.send('Page.crash').catch(() => {});
  await expect.poll(() => form.context().pages()).toHaveLength(1);
  await addTask('Sand the floor');
});

test('from a terminal, the hotkey opens the new-task window on top, and Escape leaves nothing behind', async () => {
  const desktop = await startDesktop();
  const account = await createTestAccount();
  const { application, window } = await startOnDesktop(desktop, { account });
  await desktop.waitForTrayIcon();
  await desktop.close(window);
  await expectWindows(desktop);
  const terminal = await desktop.startTerminal();

  await desktop.press(HOTKEY);
  const form = await findNewTaskPage(application);
  await expectReadyForTyping(desktop, form);
  await desktop.type('Never mind');
  await desktop.press('Escape');
  await expectWindows(desktop, TERMINAL);
  await expectActive(desktop, TERMINAL);

  // Num Lock counts as a modifier, and a held key repeats.
  await desktop.press('Num_Lock');
  // Holds the keys long enough to repeat. The window must still be open afterwards, although a
  // second separate press closes it, as the loop below shows.
  await desktop.run('xdotool', 'keydown', HOTKEY, 'sleep', '1.5', 'keyup', 'a', 'keyup', 'ctrl+alt');
  await expectReadyForTyping(desktop, form);
  await desktop.type('Order the oak boards');
  await desktop.press('Return');
  await expectWindows(desktop, TERMINAL);
  // The exact list also proves that the text dismissed with Escape was not saved.
  await expect.poll(() => readTitles(account)).toEqual(['Order the oak boards']);

  for (const dismiss of [() => desktop.press(HOTKEY), () => desktop.activate(terminal)]) {
    await desktop.press(HOTKEY);
    await expectReadyForTyping(desktop, form);
    await dismiss();
    await expectWindows(desktop, TERMINAL);
  }
});
