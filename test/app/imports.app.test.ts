/*
 * Drives two imports through pasted text: spreadsheet rows into a board, then plain lines into the
 * personal tasks. The space, board and section are created through the account's device before the
 * launch, so that the page finds them at its start. Both imports run in the same page, and the
 * errors that it throws along the way are compared with an empty list at the end.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { chooseInSettings, waitForFocus } from './userSteps';

/** A headless browser has no system clipboard. */
function pasteText(page: Page, text: string): Promise<void> {
  // The event goes to whichever element has focus, so callers first wait for the focus to arrive.
  // It bubbles, which lets a handler on an ancestor receive it too.
  return page.evaluate((value) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', value);
    const options = { clipboardData, bubbles: true, cancelable: true };
    document.activeElement?.dispatchEvent(new ClipboardEvent('paste', options));
  }, text);
}

test('copied spreadsheet rows become cards once they are corrected, and pasted lines become tasks', async () => {
  const account = await createTestAccount();
  await account.device.post('/me/spaces/create', { id: 'studio', name: 'Studio' });
  await account.device.post('/me/boards/create', { id: 'orders', spaceId: 'studio', name: 'Orders' });
  await account.device.push({
    section: [{ id: 'inbox', boardId: 'orders', name: 'Inbox', position: '8000' }],
  });
  const { page } = await startApplication({ account });
  const pageErrors: string[] = [];
  page.on('pageerror', (error) => pageErrors.push(error.message));

  await page.getByRole('link', { name: 'Orders' }).click();
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, 'Import from Spreadsheet').click();
  await waitForFocus(page, '[data-row="0"][data-column="0"]');
  // The second row holds only tabs. It yields no card but keeps its place: Bowl is row 0, the
  // empty row 1, Plate row 2 and Cup row 3. That is why the cell with "soon" is found at row 2,
  // column 2.
  await pasteText(page, 'Bowl\tblue\t2027-03-05\t\r\n\t\t\t\r\nPlate\t\tsoon\t\r\nCup\t\t\t\r\n');
  await page.getByText('Due date format not recognized').waitFor();
  expect(await button(page, 'Continue').isDisabled()).toBe(true);
  await button(page, '1 row needs a correction').press('Enter');
  await waitForFocus(page, '[data-row="2"][data-column="2"]');
  // Selecting the cell's text first makes the typed date replace "soon" instead of being added to
  // it.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('2027-03-06');
  await button(page, 'Continue').click();
  await page.getByText('Cards have been imported').waitFor();
  await expectBoard(page, { Inbox: ['Bowl', 'Plate', 'Cup'] });

  await chooseInSettings(page, 'Import to Velmo', 'Clipboard');
  await waitForFocus(page, '.ImportTasksModalContent__empty');
  // The empty line yields no task. The click on "Call Ada" then leaves that line out, so two of
  // the three tasks are imported.
  await pasteText(page, 'Buy milk\n\n  Call Ada\nWater the plants');
  await page.getByText('Call Ada', { exact: true }).click();
  await page.keyboard.press('Escape');
  const question = page.getByRole('dialog', { name: 'Are you sure?' });
  // Cancelling the question must keep both the import dialog and the changed selection, as the
  // next step adds the tasks from there.
  await button(question, 'Cancel').click();
  await question.waitFor({ state: 'hidden' });
  await button(page, 'Add tasks').click();
  await page.getByText('Import successful').waitFor();
  await page.getByRole('link', { name: 'Personal' }).click();
  await expect
    .poll(() => page.locator('.TaskItem__title').allTextContents())
    .toEqual(['Buy milk', 'Water the plants']);
  expect(pageErrors).toEqual([]);
});
