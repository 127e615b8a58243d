import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { createTestAccount } from '../app/startApplication';
import {
  expectActive,
  expectWindows,
  NEW_TASK,
  startDesktop,
  startOnDesktop,
  TERMINAL,
} from './startDesktop';
import type { TestDesktop } from './TestDesktop';

const HOTKEY = 'ctrl+alt+a';

async function expectReadyForTyping(desktop: TestDesktop, form: Page): Promise<void> {
  await expectActive(desktop, NEW_TASK);
  await form.locator('textarea[placeholder="I want to…"]:focus:placeholder-shown').waitFor();
  await expect.poll(() => form.evaluate(() => document.hasFocus())).toBe(true);
  const window = await desktop.waitForWindow(NEW_TASK);
  await expect.poll(() => desktop.readProperty(window, '_NET_WM_STATE')).toContain('_NET_WM_STATE_ABOVE');
  await expect.poll(() => desktop.readProperty(window, '_NET_FRAME_EXTENTS')).toContain('= 0, 0, 0, 0');
}

test('from a terminal, the hotkey opens the new-task window on top, and Escape leaves nothing behind', async () => {
  const desktop = await startDesktop();
  const account = await createTestAccount();
  const { application, window } = await startOnDesktop(desktop, { account });
  await desktop.waitForTrayIcon();
  await desktop.close(window);
  await expectWindows(desktop);
  const terminal = await desktop.startTerminal();

  const opened = application.page.context().waitForEvent('page');
  await desktop.press(HOTKEY);
  const form = await opened;
  await expectReadyForTyping(desktop, form);
  await desktop.type('Never mind');
  await desktop.press('Escape');
  await expectWindows(desktop, TERMINAL);
  await expectActive(desktop, TERMINAL);

  // Num Lock counts as a modifier, and a held key repeats.
  await desktop.press('Num_Lock');
  await desktop.run('xdotool', 'keydown', HOTKEY, 'sleep', '1.5', 'keyup', 'a', 'keyup', 'ctrl+alt');
  await expectReadyForTyping(desktop, form);
  await desktop.type('Order the oak boards');
  await desktop.press('Return');
  await expectWindows(desktop, TERMINAL);
  const listTitles = async () => {
    await account.device.pull();
    return account.device.all('task').map(({ title }) => title);
  };
  await expect.poll(listTitles).toEqual(['Order the oak boards']);

  for (const dismiss of [() => desktop.press(HOTKEY), () => desktop.activate(terminal)]) {
    await desktop.press(HOTKEY);
    await expectReadyForTyping(desktop, form);
    await dismiss();
    await expectWindows(desktop, TERMINAL);
  }
});
