/*
 * Runs one long user story against a real application window and the service behind it. A test
 * account filled with demo data is prepared through its device before the launch, and then the
 * page creates, filters, reorders and deletes custom views. What the page shows is read from the
 * DOM, while the saved column order is read back through the device, which pulls it from the
 * service. The steps build on one another, so their order matters: the last part expects the views
 * that the earlier parts created.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { BasicStatus } from '../../src/service/kinds/enums';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { drop } from './userSteps';

stubMiddayTimeZone();

const HOUR_MS = 3_600_000;

/** Opens the dialog, chooses the kind of view and takes all boards. */
async function startCreating(page: Page, kind: RegExp): Promise<void> {
  await page.getByRole('button', { name: 'Create custom view' }).click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: kind }).click();
  await dialog.getByRole('button', { name: /^Sources/ }).click();
  // The list of sources is looked up on the page and not within the dialog. The Escape that
  // follows has to leave the dialog itself open, because the callers go on to press Create in it.
  await button(page, 'Select all').click();
  await page.keyboard.press('Escape');
}

/**
 * Names come back in document order, so comparing them checks the order of the columns as well as
 * their presence. A column without a heading yields undefined and fails the comparison.
 */
const readColumns = (page: Page) =>
  page
    .locator('.MovableColumns__column > .CustomViewSection')
    .evaluateAll((columns) =>
      columns.map((column) => column.querySelector('.CustomViewSectionHeading .u-cut')?.textContent),
    );

test('a user sees who does what, what was finished and how long it took', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { device } = account;
  // She starts without views of her own.
  const views = device.all('userCustomView');
  await device.push({ userCustomView: views.map((view) => ({ ...view, status: BasicStatus.DELETED })) });
  const card = device.all('card').find(({ name }) => name === 'Order kiln wash');
  await device.post('/me/time_trackers/add', {
    cardId: card?.id,
    memberPuid: device.userId,
    startTime: Date.now() - HOUR_MS,
    duration: 3725,
  });
  const { page } = await startApplication({ account });
  // An uncaught exception in the page doesn't fail a test by itself, so the messages are gathered
  // here and compared with an empty list at the very end.
  const pageErrors: string[] = [];
  page.on('pageerror', (error) => pageErrors.push(error.message));
  await page.setViewportSize({ width: 1800, height: 900 });

  await startCreating(page, /^People/);
  await button(page, 'Create').click();
  const people = ['Ilse Maertens', 'Nora Lindqvist', 'Sora Okafor', 'Tomasz Krol', 'Unassigned'];
  await expect.poll(() => readColumns(page)).toEqual(people);

  // She filters by a colleague, and clears the filter again.
  await button(page.getByRole('group', { name: 'Members' }), 'Ilse Maertens').click();
  await expect.poll(() => readColumns(page)).toEqual(['Ilse Maertens']);
  await button(page, 'Reset filters').click();
  await expect.poll(() => readColumns(page)).toEqual(people);

  // She drags her own column to the front, once all columns have come to rest. The service remembers it.
  await page.getByRole('heading', { name: 'Nora Lindqvist' }).hover();
  // The hover above waits until the heading is stable, whereas boundingBox measures at once.
  // Coordinates taken from a moving column would make the drag start or end in the wrong place.
  const from = await page.getByRole('heading', { name: 'Nora Lindqvist' }).boundingBox();
  const to = await page.getByRole('heading', { name: 'Ilse Maertens' }).boundingBox();
  if (!from || !to) throw new Error('The columns are not rendered');
  await page.mouse.move(from.x + 100, from.y + 10);
  await page.mouse.down();
  // The steps produce ten move events instead of one jump, so the page sees a gradual drag.
  await page.mouse.move(to.x + 100, to.y + 20, { steps: 10 });
  await drop(page);
  const [ilse, nora, ...others] = people;
  await expect.poll(() => readColumns(page)).toEqual([nora, ilse, ...others]);
  // Pulls on each attempt, so polling sees what the service has stored and not what the window
  // shows. Until an order has been saved the result is undefined, and the poll goes on.
  const readOrder = async () => {
    await device.pull();
    const view = device.all('userCustomView').find(({ name }) => name === 'People');
    return (view?.metadata as { sectionsIds?: string[] } | undefined)?.sectionsIds?.[0];
  };
  await expect.poll(readOrder).toBe(device.userId);

  // A card opens in its pane, and Escape returns to the view.
  await button(page, 'Load the second bisque firing').first().click();
  // Waiting for a button inside the pane makes sure that it is open before Escape is pressed.
  await page
    .getByRole('dialog')
    .getByRole('button', { name: /^Assign/ })
    .waitFor();
  await page.keyboard.press('Escape');
  // The pane has the role of a dialog too. It must be gone before startCreating looks for a
  // dialog, or its locator could match two.
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  // The report of completed cards comes from the service.
  await startCreating(page, /^Completed tasks/);
  await page.getByRole('button', { name: /^Timeframe/ }).click();
  await button(page, 'Last 7 days').click();
  await button(page, 'Create').click();
  await button(page.getByRole('region', { name: /^Today/ }), 'Log the cone 6 results').waitFor();

  // So does the report of tracked time.
  await page.getByRole('button', { name: 'Custom views' }).click();
  await button(page, 'Create custom view').click();
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('button', { name: /^Time tracking/ }).click();
  await dialog.getByRole('button', { name: /^Sources/ }).click();
  await button(page, 'Select all').click();
  await page.keyboard.press('Escape');
  await page.getByRole('button', { name: /^Timeframe/ }).click();
  await button(page, '6 Months').click();
  await button(page, 'Create').click();
  // The tracked 3725 seconds are 3600 + 2 * 60 + 5, hence 1h 2m 5s.
  await page.getByRole('listitem').filter({ hasText: 'Order kiln wash' }).getByText('1h 2m 5s').waitFor();

  // A deleted view leaves the sidebar.
  await button(page.getByRole('main'), 'More options').click();
  await button(page, 'Delete').click();
  await button(page, 'Yes').click();
  await page.getByRole('heading', { name: 'All my tasks' }).waitFor();
  await page.getByRole('button', { name: 'Custom views' }).click();
  // Waiting for the remaining view proves that the list is rendered. The count below doesn't wait,
  // so on an unrendered list it would be 0 for the wrong reason.
  await button(page, 'Completed tasks').waitFor();
  expect(await button(page, 'Time tracking').count()).toBe(0);
  expect(pageErrors).toEqual([]);
});
