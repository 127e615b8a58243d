/*
 * Runs one scenario on a demo board shown as a timeline, where cards are bars and horizontal
 * distance stands for days. The width of a day is measured on a known bar, and the drags are
 * multiples of it. `expectStored` then polls the device for the card's start date, due date and
 * section. Each expected range follows from the one before, so a step can't be left out without
 * changing the numbers after it.
 */
import { addDays, lightFormat } from 'date-fns';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { drop } from './userSteps';

stubMiddayTimeZone();

const GLAZE = 'Glaze tests: ash, celadon, tenmoku';
const FOOT_RING = 'Test a thinner foot ring';

/**
 * Returns the whole bar, not the title button inside it, because drags are measured from the bar's
 * edges.
 */
const bar = (page: Page, name: string) =>
  page.locator('[data-bar]').filter({ has: page.getByRole('button', { name, exact: true }) });

/** Presses at a point of the bar, measured from its start or end, and moves the pointer. */
async function drag(page: Page, name: string, from: number, x: number, y = 0): Promise<void> {
  const box = await bar(page, name).boundingBox();
  if (!box) throw new Error('The bar is not rendered');
  // A negative `from` counts back from the end. On a bar that starts at 200 and is 160 wide, 40
  // presses at 240 and -4 at 356.
  const start = { x: from < 0 ? box.x + box.width + from : box.x + from, y: box.y + box.height / 2 };
  await page.mouse.move(start.x, start.y);
  await page.mouse.down();
  await page.mouse.move(start.x + x / 2, start.y + y / 2, { steps: 4 });
  // The mouse button stays down, so that a caller can inspect or cancel the drag before it calls
  // `drop`.
  await page.mouse.move(start.x + x, start.y + y, { steps: 4 });
}

test('a board as a timeline: bars are moved, stretched and created', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1280, height: 800 });
  await page.getByRole('link', { name: 'Spring collection' }).click();
  await page.getByRole('button', { name: /^View/ }).click();
  await button(page, 'Gantt').click();

  const getDay = (offset: number) => lightFormat(addDays(new Date(), offset), 'yyyy-MM-dd');
  const readCard = async (name: string) => {
    await account.device.pull();
    // The empty object stands in for a card that isn't there yet. The values are then undefined
    // and the poll tries again instead of throwing.
    const { startDate, dueDate, sectionId } =
      account.device.all('card').find((card) => card.name === name) ?? {};
    const { name: section } = account.device.all('section').find(({ id }) => id === sectionId) ?? {};
    return [startDate, dueDate, section];
  };
  const expectStored = (name: string, first: string, last: string, section: string) =>
    expect.poll(() => readCard(name)).toEqual([first, last, section]);
  await bar(page, GLAZE).waitFor();
  // The bar covers four days at first, from day 1 to day 4 counted from today, so a quarter of its
  // width is one day.
  const dayWidth = ((await bar(page, GLAZE).boundingBox())?.width ?? 0) / 4;

  // Escape cancels a drag. The next one moves the bar by two days, and its end by another day.
  await drag(page, GLAZE, 40, 3 * dayWidth);
  const draggedTitle = page.locator('.TimelineView__overlay').getByText(GLAZE).locator('..');
  expect(await draggedTitle.evaluate((element) => getComputedStyle(element).opacity)).toBe('1');
  await page.keyboard.press('Escape');
  await drop(page);
  await drag(page, GLAZE, 40, 2 * dayWidth);
  await drop(page);
  // Days 1 to 4 moved by two. Had the cancelled drag counted as well, the bar would be at days 6
  // to 9.
  await expectStored(GLAZE, getDay(3), getDay(6), 'Firing');
  await drag(page, GLAZE, -4, dayWidth);
  await drop(page);
  await expectStored(GLAZE, getDay(3), getDay(7), 'Firing');

  // With Alt, the arrow keys do the same.
  await button(page, GLAZE).focus();
  // The first key moves the whole bar back, from days 3 to 7 to days 2 to 6. With Shift just the
  // end moves, which leaves days 2 to 5.
  await page.keyboard.press('Alt+ArrowLeft');
  await page.keyboard.press('Alt+Shift+ArrowLeft');
  await expectStored(GLAZE, getDay(2), getDay(5), 'Firing');

  // A bar can be dragged to another section.
  const photos = await page.getByRole('region', { name: 'Photos' }).boundingBox();
  const box = await bar(page, GLAZE).boundingBox();
  // Moves straight down, so the dates stay as they are. With Photos at 400 and the bar at 250 the
  // distance is 200, which puts the pointer a little more than 50 pixels below the section's top.
  await drag(page, GLAZE, 40, 0, (photos?.y ?? 0) + 50 - (box?.y ?? 0));
  await drop(page);
  await expectStored(GLAZE, getDay(2), getDay(5), 'Photos');

  // A card from the side bar gets three days, and loses its dates when it returns.
  await button(page, 'No due date').click();
  const sidebar = page.getByRole('complementary', { name: 'No due date' });
  const timeline = await page.getByRole('region', { name: 'Shape' }).boundingBox();
  await button(sidebar, FOOT_RING).hover();
  await page.mouse.down();
  await page.mouse.move(700, (timeline?.y ?? 0) + 40, { steps: 8 });
  // The bar appears once the timeline has taken over the dragged card. Dropping before that could
  // release it outside the section.
  await page.locator('.TimelineBar--isDragged').waitFor();
  await drop(page);
  await button(sidebar, FOOT_RING).waitFor({ state: 'detached' });
  await bar(page, FOOT_RING).hover();
  await page.mouse.down();
  // A fixed point that relies on the window size set at the start, where it lies within the side
  // bar.
  await page.mouse.move(1100, 500, { steps: 8 });
  await sidebar.getByText('Drop here').waitFor();
  await drop(page);
  await button(sidebar, FOOT_RING).waitFor();
  await button(sidebar, 'Close').click();

  // A click on the free space of a section creates a card there, on the clicked day.
  const firing = await page.getByRole('region', { name: 'Firing' }).boundingBox();
  const today = await page.locator('.Timeline__today').boundingBox();
  await page.mouse.click((today?.x ?? 0) + 7 * dayWidth, (firing?.y ?? 0) + 16);
  await page.getByRole('dialog').getByRole('textbox', { name: 'Title' }).fill('Sweep the studio');
  await page.keyboard.press('Enter');
  await bar(page, 'Sweep the studio').waitFor();
  // The click sets just the due date, seven day widths after today's marker, and leaves the start
  // date null.
  await expect.poll(() => readCard('Sweep the studio')).toEqual([null, getDay(7), 'Firing']);
});
