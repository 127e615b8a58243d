/*
 * Puts tasks and a board away and gets them back through the settings, mostly by keyboard. The
 * account starts with more done tasks than one page holds, so restoring, searching and deleting
 * also work across pages. The test device then confirms that the service has no done tasks left,
 * and archives a board from outside while the application is running.
 */
import { range } from 'es-toolkit';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { chooseInSettings, waitForFocus } from './userSteps';

/**
 * The title is matched as a part of the text, so it must not be contained in another task's title.
 */
const row = (page: Page, title: string) => page.locator('.TaskItem', { hasText: title });

test('cleared tasks and archived boards are found in the settings and restored', async () => {
  const account = await createTestAccount();
  const { device } = account;
  const categoryId = device.all('category')[0]?.id;
  // One more than a page, and all older than the task that the user clears.
  const old = range(10, 61).map((index) => ({ id: `old-${index}`, title: `Old task ${index}`, categoryId }));
  // `range` leaves out its end, so this makes 51 tasks, numbered 10 to 60. With two digits
  // throughout, a search for 'Old task 11' can't match a longer number.
  await device.push({ task: old });
  // `device.get` supplies the stored task, so this second push changes just the status.
  await device.push({ task: old.map(({ id }) => ({ ...device.get('task', id), status: 'DONE' })) });
  await device.push({ task: [{ id: 'ferns', title: 'Water the ferns', categoryId, status: 'CHECKED' }] });
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });

  const { page } = await startApplication({ account });
  await row(page, 'Water the ferns').waitFor();
  await button(page, 'Clear completed').click();
  // The row has to be gone first, or the wait for the restored row could be met by the old one.
  await row(page, 'Water the ferns').waitFor({ state: 'detached' });

  await chooseInSettings(page, 'Done tasks');
  // A locator is looked up again at each use, so `menu` also serves when the settings are opened a
  // second time.
  const menu = page.getByRole('dialog', { name: 'Settings' });
  await menu.getByRole('checkbox', { name: 'Restore: Water the ferns' }).press('Enter');
  await row(page, 'Water the ferns').waitFor();
  // The restored task has moved the others up by one, across the border between the pages.
  await menu.getByPlaceholder('Search for tasks').fill('Old task 11');
  await menu.getByRole('checkbox', { name: 'Restore: Old task 11' }).waitFor();
  await menu.getByPlaceholder('Search for tasks').fill('');

  await button(menu, 'Delete all').press('Enter');
  const confirm = button(page.getByRole('dialog', { name: 'Delete all tasks?' }), 'Delete');
  await confirm.waitFor();
  // Without a key in between, a second Enter would count as a double press of the first.
  await page.keyboard.press('Tab');
  await confirm.press('Enter');
  await menu.getByText('Nothing to see here, yet').waitFor();
  // Focus has to return to the button that opened the dialog, or keyboard users would lose their
  // place.
  await waitForFocus(page, '[aria-label="Delete all"]');
  expect((await device.request('GET', '/me/completed_tasks')).body.data).toEqual([]);
  await page.keyboard.press('Escape');
  await menu.waitFor({ state: 'detached' });

  await device.post('/me/boards/archive', { boardId: 'plan' });
  // Waits until the archiving, done by another device, has reached this window.
  await page.getByRole('link', { name: 'Plan' }).waitFor({ state: 'detached' });
  await chooseInSettings(page, 'Archived boards');
  await button(menu, 'Restore').press('Enter');
  await page.getByRole('heading', { name: 'Plan' }).waitFor();
  await menu.waitFor({ state: 'detached' });
});
