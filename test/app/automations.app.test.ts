/*
 * Takes one board automation through its whole life: built in the dialog, saved at the second try,
 * triggered from another device, reduced to a single action and deleted. `device` first creates
 * the board with its sections and cards, then acts as the other client by pushing card moves.
 * Results are checked on the device's copy of the card and on the open page. Each version of the
 * automation gets its own card, Paint for both actions and Sweep for the remaining one, so the
 * moves can't be swapped.
 */
import { expect, test } from 'vitest';
import { button, card, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';

test('an automation is created, runs for every device, and is edited and deleted', async () => {
  const account = await createTestAccount();
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'plan', spaceId: 'team', name: 'Plan' });
  await device.push({
    section: [
      { id: 'open', boardId: 'plan', name: 'Open', position: '4000' },
      { id: 'done', boardId: 'plan', name: 'Done', position: '8000' },
    ],
    card: [
      { id: 'paint', sectionId: 'open', name: 'Paint', owners: [device.userId], position: '4000' },
      { id: 'sweep', sectionId: 'open', name: 'Sweep', owners: [device.userId], position: '8000' },
    ],
  });
  // Spreads the device's current copy of the card, so its owners are pushed unchanged. If they are
  // gone afterwards, the automation removed them.
  const move = (id: string) => device.push({ card: [{ ...device.get('card', id), sectionId: 'done' }] });

  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'Plan' }).click();
  await button(page, 'Automations').click();
  await button(page, 'Continue').click();

  // Choose "When a task moves to Done then mark as complete and remove assignees".
  const dialog = page.getByRole('dialog');
  await button(dialog, 'Select').click();
  await button(page, 'Moves to').click();
  await button(page, 'Done').last().click();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');
  await button(dialog, 'Add action').click();
  await button(page, 'Mark as complete').click();
  await button(dialog, 'Add action').click();
  await button(dialog, 'Add action').click();
  await button(page, 'Unassign').last().click();
  await button(page, 'Remove all assignees').click();
  await page.keyboard.press('Escape');
  await page.keyboard.press('Escape');

  // A failed save keeps the input.
  await device.post('/__test/faults', { path: '/me/boards/automations/save', times: 1, status: 500 });
  await button(dialog, 'Save').click();
  await page.getByText(/Please try again/).waitFor();
  // The fault was planted for one request, so the same input now goes through without being
  // entered again.
  await button(dialog, 'Save').click();
  // A locator is looked up anew at each use, so this one still works after the dialog has been
  // closed and reopened. It relies on there being a single automation.
  const automation = dialog.getByRole('article');
  await automation.getByText('When a task moves to Done, then mark as complete, remove assignees').waitFor();
  await button(dialog, 'Close').click();

  // Another device moves a card.
  await move('paint');
  // There is no pull in between: once the push has finished, the device's copy must already
  // contain what the automation did.
  expect(device.get('card', 'paint')).toMatchObject({ isChecked: true, owners: [] });
  await expectBoard(page, { Open: ['Sweep'], Done: ['Paint'] });
  await page.getByRole('region', { name: 'Done' }).getByRole('checkbox', { checked: true }).waitFor();

  await button(page, 'Automations').click();
  await automation.getByRole('button').first().click();
  await button(dialog, 'mark as complete').hover();
  await button(dialog, 'Delete').first().click();
  await button(dialog, 'Save').click();
  await automation.getByText('When a task moves to Done, then remove assignees').waitFor();
  await move('sweep');
  // The two fields tell the actions apart. Empty owners prove that the automation ran, and
  // `isChecked: false` proves that the deleted action no longer does.
  expect(device.get('card', 'sweep')).toMatchObject({ isChecked: false, owners: [] });

  await automation.hover();
  await button(automation, 'Delete').click();
  await dialog.getByText('You can improve your workflow').waitFor();
  await page.keyboard.press('Escape');
  await card(page, 'Sweep').waitFor();
});
