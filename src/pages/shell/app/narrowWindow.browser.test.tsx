/*
 * Runs the whole application in a real browser and switches the viewport between 1280 by 800 and
 * 640 by 400. The first test follows the list navigation and the title field through these
 * switches and checks that a choice made at one width survives a stay at the other. The second
 * checks that at 640 the details of a task open as a dialog instead.
 */
import { afterEach, expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { renderApplication } from '../../../../test/pages/renderApplication';

const RECORDS = {
  category: [{ id: 'house', name: 'Household', isDefault: true }],
  task: [
    { id: 'kettle', title: 'Descale the kettle', categoryId: 'house', position: '8000' },
    { id: 'ferns', title: 'Water the ferns', categoryId: 'house', position: '9000' },
  ],
};

const lists = page.getByRole('navigation', { name: 'Lists' });
const title = page.getByRole('textbox', { name: 'Title' });

// The size belongs to the browser page rather than to the rendered application, so a narrow
// viewport would carry over into the next test.
afterEach(() => page.viewport(1280, 800));

test('the side panels close in a narrow window and return in a wide one, and each width keeps what was chosen', async () => {
  await renderApplication(RECORDS);
  await expect.element(lists).toBeVisible();
  await expect.element(title).toBeVisible();

  await page.viewport(640, 400);
  await expect.element(lists).not.toBeInTheDocument();
  await expect.element(title).not.toBeInTheDocument();

  await page.viewport(1280, 800);
  await expect.element(lists).toBeVisible();
  await expect.element(title).toBeVisible();

  await page.viewport(640, 400);
  // The pointer opens only a sidebar that has closed.
  await expect.element(lists).not.toBeInTheDocument();
  await page.getByRole('button', { name: /^Ada/ }).hover();
  // Each width now gets the opposite of what it showed at first: the sidebar is locked open at 640
  // and then collapsed at 1280. If both widths shared one setting, the collapse would also hide it
  // in the last step.
  await page.getByRole('button', { name: 'lock sidebar' }).click();
  await page.viewport(1280, 800);
  await page.getByRole('button', { name: 'collapse sidebar' }).click();
  await expect.element(lists).not.toBeInTheDocument();
  await page.viewport(640, 400);
  await expect.element(lists).toBeVisible();
});

test('a narrow window shows an opened task in a dialog, which the arrow keys do not open', async () => {
  await renderApplication(RECORDS);
  await page.viewport(640, 400);
  await expect.element(title).not.toBeInTheDocument();
  await page.getByRole('main').getByText('Descale the kettle').click();
  const dialog = page.getByRole('dialog');
  await expect.element(dialog).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(dialog).not.toBeInTheDocument();
  // The dialog is closed by now, so it can only come back if the arrow key opens it.
  await userEvent.keyboard('{ArrowDown}');
  await expect.element(dialog).not.toBeInTheDocument();
});
