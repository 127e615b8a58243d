/*
 * Runs one long scenario on a demo board in its calendar view: weekends are hidden, cards are
 * dragged between days and the side bar, and a new card is created by a click and moved by
 * keyboard. Days are found by a `data-day` key such as 2030-05-01, computed from the current date.
 * The steps build on one another, as the cards moved by one drag are what the next check expects,
 * so their order matters. The final check reads the due date from the service through the device.
 */
import { addDays, lightFormat, startOfMonth } from 'date-fns';
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { drop } from './userSteps';

stubMiddayTimeZone();

const BISQUE = 'Load the second bisque firing';
const COVER = 'Choose the cover photograph';
const FOOT_RING = 'Test a thinner foot ring';

const day = (page: Page, key: string) => page.locator(`[data-day="${key}"]`);
const cards = (scope: Locator) => scope.locator('[data-row-focus]').allTextContents();
const expectCards = (page: Page, key: string, names: string[]) =>
  expect.poll(() => cards(day(page, key))).toEqual(names);

async function chooseView(page: Page, name: string): Promise<void> {
  // The button's name goes on with the current view, as in "View: Kanban", so just its beginning
  // is matched.
  await page.getByRole('button', { name: /^View/ }).click();
  await button(page, name).click();
}

/** Picks up an element and holds it over another. */
async function hold(page: Page, source: Locator, target: Locator): Promise<void> {
  await source.hover();
  await page.mouse.down();
  const box = await target.boundingBox();
  if (!box) throw new Error('The target is not rendered');
  await page.mouse.move(box.x + box.width / 2, box.y + box.height - 12, { steps: 8 });
  // Returns with the mouse button still down. Callers have to finish with `drop`, even after
  // Escape has cancelled the drag.
  await page.getByText('Drop here').waitFor();
}

test('a board as a calendar: cards are dragged, created and moved by keyboard', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.getByRole('link', { name: 'Spring collection' }).click();
  await chooseView(page, 'Calendar');

  const today = lightFormat(new Date(), 'yyyy-MM-dd');
  await expectCards(page, today, [BISQUE, COVER]);
  // All of these days are shown, as a month is extended to whole weeks.
  const first = startOfMonth(new Date());
  // The offsets give the 10th to the 13th of the month. Today is dropped if it is among them,
  // which leaves at least three keys for the two names: usually the 10th and 11th, but the 11th
  // and 12th when today is the 10th.
  const [from, to] = [2, 3, 4, 5]
    .map((offset) => lightFormat(addDays(first, 7 + offset), 'yyyy-MM-dd'))
    .filter((key) => key !== today) as [string, string];

  // The board's menu hides the weekends, and shows them again.
  const days = page.locator('[data-day]');
  const dayCount = await days.count();
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, 'Weekend: Hide').click();
  // Whole weeks are shown, so the count divides by seven: 35 days become 25 without weekends.
  await expect.poll(() => days.count()).toBe((dayCount / 7) * 5);
  await button(page, 'Weekend: Show').click();
  await expect.poll(() => days.count()).toBe(dayCount);
  await page.keyboard.press('Escape');
  await page.keyboard.press('Control+p');
  await page.getByRole('dialog').getByText('Print & Export').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });

  // Escape cancels a drag, and the next drag works.
  await hold(page, button(day(page, today), BISQUE), day(page, from));
  await page.keyboard.press('Escape');
  // The pointer is still over the other day with its button down. Releasing it there must not move
  // the card once Escape was pressed.
  await drop(page);
  await expectCards(page, today, [BISQUE, COVER]);
  await hold(page, button(day(page, today), BISQUE), day(page, from));
  await drop(page);
  await expectCards(page, today, [COVER]);
  await expectCards(page, from, [BISQUE]);

  // A card without a due date comes from the side bar, and another one goes there.
  await button(page, 'No due date').click();
  const sidebar = page.getByRole('complementary', { name: 'No due date' });
  await hold(page, button(sidebar, FOOT_RING), day(page, from));
  await drop(page);
  // The bisque card is already on this day, so the check asks for the new card among the others
  // instead of an exact list.
  await expect.poll(() => cards(day(page, from))).toContain(FOOT_RING);
  await hold(page, button(day(page, today), COVER), sidebar);
  await drop(page);
  await button(sidebar, COVER).waitFor();
  await button(sidebar, 'Close').click();

  // A click on a day creates a card there.
  await day(page, to).click({ position: { x: 60, y: 60 } });
  await page.getByRole('dialog').getByRole('textbox', { name: 'Title' }).fill('Sweep the studio');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // Expects the new card alone, so `to` has to be a day that no earlier step has filled.
  await expectCards(page, to, ['Sweep the studio']);

  // Alt and an arrow key move the focused card, and the focus follows it.
  await button(day(page, to), 'Sweep the studio').focus();
  await page.keyboard.press('Alt+ArrowDown');
  // One row down is a week later, such as 2030-05-11 to 2030-05-18. The time makes the string
  // parse as local noon; a bare date would be taken as midnight UTC, which can fall on the
  // previous local day.
  const nextWeek = lightFormat(addDays(new Date(`${to}T12:00`), 7), 'yyyy-MM-dd');
  await expect.poll(() => cards(day(page, nextWeek))).toContain('Sweep the studio');
  await expect.poll(() => page.evaluate(() => document.activeElement?.textContent)).toBe('Sweep the studio');
  await expect
    .poll(async () => {
      // The page can show the move before the service has stored it, so each poll pulls again.
      await account.device.pull();
      return account.device.all('card').find(({ name }) => name === 'Sweep the studio')?.dueDate;
    })
    .toBe(nextWeek);
});
