/*
 * Covers the table view of a demo board and the time tracker in a card's pane. The first test
 * opens the same account in two pages, makes its changes in `desk` and waits for them to arrive in
 * `laptop`. The second works in one page and compares what it shows with the trackers stored by
 * the service. Both start with `openBoard`, which fixes the window size and returns once the
 * board's view button is there.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { drop } from './userSteps';

const table = (page: Page) => page.getByRole('table');
/**
 * A row's accessible name is put together from its cells, so the card's name is matched as a part
 * of it, without `exact`.
 */
const row = (page: Page, name: string) => table(page).getByRole('row', { name });
const pane = (page: Page) => page.locator('.CardEditPane');

/**
 * Turns each header into its label and rendered width, such as "Due Date 140". A single comparison
 * then covers which columns are shown, their order and their size.
 */
const readColumns = (page: Page) =>
  table(page)
    .getByRole('columnheader')
    .evaluateAll((headers) =>
      headers.map((header) => `${header.ariaLabel} ${(header as HTMLElement).offsetWidth}`),
    );

async function openBoard(page: Page): Promise<void> {
  await page.setViewportSize({ width: 1600, height: 900 });
  await page.getByRole('navigation').getByRole('link', { name: 'Spring collection' }).click();
  // An open board keeps its view when another device chooses one.
  await page.getByRole('button', { name: /^View: / }).waitFor();
}

/** Drags an element's centre by a number of pixels. */
async function drag(page: Page, name: string, role: 'columnheader' | 'separator', distance: number) {
  const box = await table(page).getByRole(role, { name }).boundingBox();
  if (!box) throw new Error(`There is no ${role} ${name}`);
  const [x, y] = [box.x + box.width / 2, box.y + box.height / 2];
  await page.mouse.move(x, y);
  await page.mouse.down();
  await page.mouse.move(x + distance, y, { steps: 10 });
  await drop(page);
}

test('a user arranges a table and fills its fields, and finds both on another device', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const [{ page: desk }, { page: laptop }] = await Promise.all([
    startApplication({ account }),
    startApplication({ account }),
  ]);
  // Both boards must be open before either view changes, hence two loops. In a single one, the
  // second page would open the board after the first had chosen the table, and might not offer
  // "View: Kanban".
  for (const page of [desk, laptop]) await openBoard(page);
  for (const page of [desk, laptop]) {
    await button(page, 'View: Kanban').click();
    await button(page, 'Table').click();
    await table(page).waitFor();
  }

  // Resizes, moves and hides a column.
  await drag(desk, 'Due Date', 'separator', 40);
  await drag(desk, 'Tags', 'columnheader', -430);
  await button(desk.getByRole('main'), 'More options').first().click();
  await button(desk, 'Custom fields').click();
  await desk.getByRole('switch', { name: 'Duration' }).click();
  await desk.keyboard.press('Escape');
  const columns = [
    'Title 344',
    'Tags 120',
    'Assignees 100',
    'Start Date 100',
    'Due Date 140',
    'Attachments 100',
    'Price 100',
    'Pieces 80',
  ];
  for (const page of [desk, laptop]) await expect.poll(() => readColumns(page)).toEqual(columns);

  // Fills a field and adds a card.
  await row(desk, 'Test a thinner foot ring').getByRole('textbox', { name: 'Pieces' }).fill('12');
  await desk.keyboard.press('Enter');
  const pieces = row(laptop, 'Test a thinner foot ring').getByRole('textbox', { name: 'Pieces' });
  await expect.poll(() => pieces.inputValue()).toBe('12');
  await button(table(desk), 'Add Task').first().click();
  await desk.locator('.TableViewAddCard [contenteditable="true"]').waitFor();
  // The line break at the end is typed as Enter and submits the card.
  await desk.keyboard.type('Order clay\n');
  await row(laptop, 'Order clay').waitFor();
});

test('a user tracks time on two cards and corrects an entry', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await openBoard(page);
  const openCard = async (name: string) => {
    await button(page.getByRole('main'), name).click();
    await pane(page).getByRole('textbox', { name: 'Title' }).waitFor();
  };
  await openCard('Press the sprig moulds');
  await button(pane(page), 'Start tracking').click();
  await pane(page).getByRole('timer').waitFor();
  // Accepts whichever of the two buttons the pane shows. If both were there, the click would fail
  // as ambiguous.
  await button(pane(page), 'Close')
    .or(button(pane(page), 'Dismiss'))
    .click();
  // `openCard` takes a Title field in the pane as the sign that its card is open. The old pane
  // would satisfy that too, so it has to be gone first.
  await pane(page).waitFor({ state: 'detached' });

  // Only one tracker can run.
  await openCard('Wedge the reclaimed clay');
  await button(pane(page), 'Start tracking').click();
  await button(page, 'Stop and start this one').click();
  await button(pane(page), 'Stop tracking').click();
  await button(pane(page), 'Start tracking').waitFor();
  // Gives the whole hours of each tracker stored for a card. The times are in milliseconds and the
  // result is rounded down, so a few seconds count as 0 and two hours and five seconds as 2.
  const readHours = async (name: string) => {
    const cardId = account.device.all('card').find((card) => card.name === name)?.id;
    const { body } = await account.device.request('GET', `/me/time_trackers?cardId=${cardId}`);
    return body.trackers.map((entry: { startTime: number; stopTime: number }) =>
      Math.floor((entry.stopTime - entry.startTime) / 3_600_000),
    );
  };
  // One entry of less than an hour: the first tracker was stopped by starting the second, without
  // a click on its own card.
  expect(await readHours('Press the sprig moulds')).toEqual([0]);

  await button(pane(page), 'More options').click();
  await button(page, 'Timesheet').click();
  await page.getByRole('dialog', { name: 'Timesheet' }).getByRole('button', { name: /^0h/ }).click();
  await page.getByRole('textbox', { name: 'Hours' }).fill('2');
  await page.keyboard.press('Enter');
  // Waits until the page shows the corrected duration, as the stored entry is then read once,
  // without polling.
  await page.getByRole('button', { name: /^2h/ }).waitFor();
  expect(await readHours('Wedge the reclaimed clay')).toEqual([2]);
});
