/*
 * Tests the new-task window and the ways to open it: the tray, and a hotkey that also works while
 * no window is visible. The desktop object plays the part of the operating system and reports
 * which windows are visible, while the forms are filled in through their pages. The first test
 * covers creating and discarding a task, starting in the background and turning the hotkey off.
 * The others cover a device without records and a signed-out one on macOS.
 */
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS } from '../../src/model/config/storageKeys';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import type { RunningApplication } from './launchApplication';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';

const { DESKTOP_URI: MAIN, DESKTOP_NEW_TASK_MODAL_URI: NEW_TASK } = DesktopConfig;

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

/**
 * Without addresses this expects that no window is visible. Order counts too, so the main window
 * is named before the new-task window.
 */
async function expectVisible({ desktop }: RunningApplication, ...addresses: string[]): Promise<void> {
  const findVisible = async () =>
    (await desktop.getState()).windows.filter(({ isVisible }) => isVisible).map(({ url }) => url);
  await expect.poll(findVisible).toEqual(addresses);
}

async function waitForLists({ page }: RunningApplication): Promise<void> {
  await page.getByRole('main').waitFor();
}

async function openFirstTime(application: RunningApplication, open: () => Promise<void>): Promise<Page> {
  // The wait for the page starts before the window is opened, so its event can't be missed. This
  // works once per application, because the window is later hidden and shown again as the same
  // page.
  const [page] = await Promise.all([application.page.context().waitForEvent('page'), open()]);
  await waitForEmptyForm(page);
  return page;
}

async function waitForEmptyForm(page: Page): Promise<void> {
  // One selector asks for both the focus and a visible placeholder, so text left over from last
  // time fails it.
  await page.locator('textarea[placeholder="I want to…"]:focus:placeholder-shown').waitFor();
}

test('creates a task in the new-task window while the main window is hidden', async () => {
  const account = await createTestAccount();
  const dataFolder = createDataFolder();
  const first = await startApplication({ account, dataFolder });
  await waitForLists(first);
  await first.desktop.closeWindow(MAIN);
  await expectVisible(first);

  const form = await openFirstTime(first, () => first.desktop.clickTray());
  await expectVisible(first, NEW_TASK);
  await form.keyboard.type('Order the oak boards');
  await form.getByRole('textbox', { name: 'Note' }).fill('Two metres each');
  await form.getByRole('group', { name: 'List:' }).getByRole('button').click();
  await form.getByRole('dialog').getByText('Work').click();
  await form.getByRole('button', { name: 'Tomorrow' }).click();
  await form.getByRole('button', { name: 'Add Task' }).click();
  await expectVisible(first);

  // Returns undefined until the task has reached the service, which keeps the poll below going.
  const findTask = async () => {
    await account.device.pull();
    return account.device.all('task').find(({ title }) => title === 'Order the oak boards');
  };
  // The expected list id is looked up once, before polling starts, in the records that the device
  // already holds.
  await expect.poll(findTask).toMatchObject({
    note: 'Two metres each',
    categoryId: account.device.all('category').find(({ name }) => name === 'Work')?.id,
    alert: { type: 'OFFSET', offset: 0 },
  });

  // The typed text is discarded when the window loses focus.
  await first.desktop.clickTray();
  await waitForEmptyForm(form);
  await form.keyboard.type('Never mind');
  await first.desktop.clickTrayMenu('Open Velmo');
  await expectVisible(first, MAIN);
  await first.page.getByText('Order the oak boards').first().waitFor();
  await first.desktop.clickTray();
  // The form is empty again, so "Never mind" is gone.
  await waitForEmptyForm(form);

  // Another page can't close the new-task window.
  await first.page.evaluate(() => {
    const { ipc, storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    ipc.close();
    // Messages arrive in order, so this answer shows that the close request was handled. Without
    // it, the check below could pass before the request had any effect.
    return storage.getItemAsync('anything');
  });
  await expectVisible(first, MAIN, NEW_TASK);
  await form.keyboard.press('Escape');
  await expectVisible(first, MAIN);

  await first.desktop.clickTrayMenu('Launch control', 'Keep in background');
  await first.stop();

  const second = await startApplication({ account, dataFolder });
  // The lists load in a hidden window. Waiting for them first makes sure that no window is visible
  // because of the setting, not because the start is unfinished.
  await waitForLists(second);
  await expectVisible(second);
  const pressHotkey = () => second.desktop.pressShortcut('alt+control+a');
  // Here the keys are pressed inside the page, while pressHotkey goes through the system-wide
  // shortcut. Both open the window, and the shortcut also hides it when it is visible, so the two
  // presses below hide it and bring it back.
  await openFirstTime(second, () => second.page.keyboard.press('Control+Alt+a'));
  await pressHotkey();
  await expectVisible(second);
  await pressHotkey();
  await expectVisible(second, NEW_TASK);

  await second.page.evaluate(
    (key) => (window as unknown as BridgeWindow).VelmoDesktopBridge.storage.setItemAsync(key, '0'),
    DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS,
  );
  // Turning the hotkey off also hides the open window. Waiting for that ensures that the setting
  // has taken effect before the shortcut is tried again.
  await expectVisible(second);
  await expect(pressHotkey()).rejects.toThrow('No shortcut is registered');
});

test('the hotkey works once the lists have arrived, on a new device and on one that lost its records', async () => {
  // Both rounds share the account and the folder. The first starts with an empty folder, the
  // second with one that lacks just its records.
  const device = { account: await createTestAccount(), dataFolder: createDataFolder() };
  for (let start = 0; start < 2; start++) {
    const application = await startApplication(device);
    await waitForLists(application);
    await openFirstTime(application, () => application.desktop.pressShortcut('alt+control+a'));
    // The application must have ended before its database file is removed.
    await application.stop();
    rmSync(join(device.dataFolder, 'records.db'));
  }
});

test('on macOS while signed out, the tray shows a warning, new tasks are disabled and the menu can quit', async () => {
  // No account is passed, so the application starts signed out.
  const { desktop, process: child } = await startApplication({ environment: { VELMO_OS: 'mac' } });
  await expect.poll(async () => (await desktop.getState()).trays[0]?.icon).toBe('warning');
  await expect(desktop.clickTrayMenu('Add new task')).rejects.toThrow('disabled');
  // On macOS the hotkey has Command in place of Control, and while signed out it isn't registered
  // at all.
  await expect(desktop.pressShortcut('alt+command+a')).rejects.toThrow('No shortcut is registered');

  await desktop.clickTrayMenu('Launch control', 'Launch on login');
  expect((await desktop.getState()).loginItem.openAtLogin).toBe(true);

  await desktop.clickApplicationMenu('Menu', 'Quit');
  // The exit code is null while the process runs, so 0 means that it has ended, and without an
  // error.
  await expect.poll(() => child.exitCode).toBe(0);
});
