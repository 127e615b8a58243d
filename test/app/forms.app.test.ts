/*
 * Follows a form from its composition to the card that an answer creates. The owner works in the
 * application, the visitor in a separate browser context, and the link in the toast connects the
 * two. The visitor is first refused, then accepted, and finally finds the form closed. At the end,
 * the device's synchronized records show what was stored.
 */
import type { Locator } from 'playwright';
import { expect, test } from 'vitest';
import { button, card, chooseInBoardMenu, expectBoard } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { waitForFocus } from './userSteps';

const MEGABYTE = 1024 * 1024;

/** Starts the application on a board with one empty section. */
async function startOnBoard() {
  const account = await createTestAccount();
  const { device } = account;
  // The board refers to the space, and the field and the section refer to the board, so they are
  // created in this order.
  await device.post('/me/spaces/create', { id: 'studio', name: 'Studio' });
  await device.post('/me/boards/create', { id: 'orders', spaceId: 'studio', name: 'Orders' });
  const price = { id: 'price', boardId: 'orders', name: 'Price', type: 'CURRENCY' };
  await device.post('/me/custom_fields/save', price);
  await device.push({ section: [{ id: 'inbox', boardId: 'orders', name: 'Inbox', position: '8000' }] });
  const { page, browser } = await startApplication({ account });
  // Errors are only collected here. The test checks the list at its end.
  const pageErrors: string[] = [];
  page.on('pageerror', (error) => pageErrors.push(error.message));
  await page.getByRole('link', { name: 'Orders' }).click();
  return { device, page, browser, pageErrors };
}

/** Creates the file in the page, because sending a large one there is slow. */
function chooseFile(field: Locator, size: number): Promise<void> {
  return field.evaluate((input: HTMLInputElement, length) => {
    // A file input accepts only a FileList, which has no constructor, and a DataTransfer supplies
    // one.
    const transfer = new DataTransfer();
    transfer.items.add(new File([new Uint8Array(length)], 'bowl.bin'));
    input.files = transfer.files;
  }, size);
}

test('a published form takes the answers of a visitor without an account, and makes a card of them', async () => {
  const { device, page, browser, pageErrors } = await startOnBoard();

  // The form is composed with the keyboard.
  await chooseInBoardMenu(page, 'Forms');
  await button(page, 'Continue').click();
  // Typed keys go to whatever has the focus, so each field must have it before the typing starts.
  await waitForFocus(page, '[placeholder="Form name"]');
  await page.keyboard.type('Order a bowl');
  await button(page, 'Due date').press('Enter');
  await waitForFocus(page, '[placeholder="Field alias"]');
  // Selects the suggested alias, so that the new text replaces it.
  await page.keyboard.press('Control+A');
  await page.keyboard.type('When?');
  await page.getByRole('checkbox', { name: 'Required' }).press('Enter');
  await page.keyboard.press('Escape');
  await button(page, 'Price').press('Enter');
  await button(page, 'Attachments').press('Enter');
  await waitForFocus(page, '[placeholder="Field alias"]');
  await page.keyboard.press('Escape');
  // The index counts from 0, so this is the third sortable question, Attachments. One step up puts
  // it before Price, the order that the visitor sees below.
  await button(page.locator('.SortableQuestion').nth(2), 'Move with the up and down arrow keys').press(
    'ArrowUp',
  );

  // A form with unsaved changes asks before it closes, and can be published only after it has been saved.
  await page.keyboard.press('Escape');
  // Cancelling keeps the form open with its changes, so the steps after this can still save it.
  await button(page.getByRole('dialog', { name: 'Unsaved changes' }), 'Cancel').click();
  expect(await button(page, 'Publish').isDisabled()).toBe(true);
  await button(page, 'Save').click();
  await button(page, 'Publish').click();
  const toast = await page.getByText('Form was published').textContent();
  const link = toast?.match(/http\S+/)?.[0] ?? '';

  // A new context shares no cookies or storage with the application, so the visitor is not signed
  // in.
  const visitor = await (await browser.newContext()).newPage();
  await visitor.goto(link);
  const labels = await visitor.locator('[data-question] label').allTextContents();
  // The asterisk marks required questions. "When?" has it because of the checkbox above.
  expect(labels.map((label) => label.trim())).toEqual(['Task title *', 'When? *', 'Attachments', 'Price']);
  await visitor.getByLabel('Task title').fill('A blue bowl');
  await visitor.getByLabel('Price', { exact: true }).fill('40');
  // One megabyte more than the form accepts. "When?" also stays empty, so a single attempt has to
  // report both mistakes.
  await chooseFile(visitor.getByLabel('Attachments'), 26 * MEGABYTE);
  await visitor.getByRole('button', { name: 'Submit' }).click();

  // Everything that was entered is still there.
  await visitor.getByText('All files together can have up to 25 MB.').waitFor();
  expect(await visitor.getByLabel('When?').getAttribute('aria-invalid')).toBe('true');
  expect(await visitor.getByLabel('Task title').inputValue()).toBe('A blue bowl');
  await visitor.getByLabel('When?').fill('2027-03-05');
  await chooseFile(visitor.getByLabel('Attachments'), 3);
  await visitor.getByRole('button', { name: 'Submit' }).click();
  await visitor.getByText('Thank you').waitFor();

  await button(page, 'Unpublish').click();
  await button(page, 'Publish').waitFor();
  // The toast's link leads nowhere any more.
  await page.getByText('Form was published').waitFor({ state: 'detached' });
  // The same address is loaded again, now that the form is no longer published.
  await visitor.reload();
  await visitor.getByText('This form is closed').waitFor();

  await page.keyboard.press('Escape');
  await page.getByRole('dialog', { name: 'Orders Forms' }).getByText('Draft').waitFor();
  await page.keyboard.press('Escape');
  await expectBoard(page, { Inbox: ['A blue bowl'] });
  await card(page, 'A blue bowl').click();
  await page.locator('.CardEditPane').getByText('bowl.bin').waitFor();
  // The card was made by the service, so the device has to fetch it before its records are read.
  await device.pull();
  // The arrays must also match in length, so the refused first attempt must not have left a card.
  expect(device.all('card')).toMatchObject([{ name: 'A blue bowl', dueDate: '2027-03-05' }]);
  expect(device.all('customFieldValue')).toMatchObject([{ value: { currency: 'USD', amount: 40 } }]);
  expect(pageErrors).toEqual([]);
});
