/*
 * Renames a task in the window and immediately confirms its move to a board, then checks both on
 * the page and through the device that the resulting card has the new name.
 */
import { expect, test } from 'vitest';
import { button, expectBoard } from './boardSteps';
import { renameTask } from './mirror';
import { createTestAccount, startApplication } from './startApplication';
import { clickInToast } from './userSteps';

test('a task that is renamed and moved to a board in the same moment keeps its new name', async () => {
  const account = await createTestAccount({});
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'kiln', spaceId: 'team', name: 'Kiln' });
  await device.push({
    section: [{ id: 'open', boardId: 'kiln', name: 'Open', position: '8000' }],
    task: [{ id: 'fire', title: 'Fire', categoryId: device.all('category')[0]?.id }],
  });
  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1280, height: 800 });
  await button(page, 'Fire').click();
  await page.locator('.TaskFields button').nth(1).click();
  for (const name of ['Kiln', 'Open']) await button(page.getByRole('dialog'), name).click();
  // The dialog with the chosen board and section is still open here. The confirmation follows
  // without waiting for the new name to be saved, which is the race under test.
  await renameTask(page, 'fire', 'Fire the kiln');
  await button(page.getByRole('dialog'), 'Confirm').click();
  await clickInToast(page, 'Open task');
  await page.keyboard.press('Escape');
  await expectBoard(page, { Open: ['Fire the kiln'] });
  await device.pull();
  // Comparing the whole list also rules out a second card that kept the old name.
  expect(device.all('card').map(({ name }) => name)).toEqual(['Fire the kiln']);
});
