/*
 * Takes six tasks through the list and column layouts of one page: a batch move, a drag, a
 * keyboard move, and then filtering. The tasks are pushed through the device before the app
 * starts, and after the moves the same device pulls again to see what was stored. The steps share
 * their state, as the dates that the two moves set decide what the later view lists.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';

stubMiddayTimeZone();

/**
 * The titles double as task ids, and their order is the one expected on screen.
 */
const TITLES = ['Rake', 'Sow', 'Weed', 'Water', 'Prune', 'Dust'];

const getTitles = (area: Locator | Page) => area.locator('.TaskItem__title').allTextContents();

async function dragTo(page: Page, card: Locator, column: Locator): Promise<void> {
  await card.hover();
  await page.mouse.down();
  const box = await column.boundingBox();
  if (!box) throw new Error('The column is not shown');
  // Several small moves make the pointer travel as in a real drag, where a single jump might not
  // be taken for one. It ends 10 pixels below the top edge, so a column with little in it works
  // too.
  await page.mouse.move(box.x + box.width / 2, box.y + 10, { steps: 8 });
  // The button may only be released once the column has taken in the dragged item, or the drop
  // could land elsewhere.
  await column.locator('.SortableItem--isDragging').waitFor();
  await page.mouse.up();
  await page.locator('.MultiColumnView__dragged').waitFor({ state: 'detached' });
}

test('moves several tasks at once, drags them between columns, syncs the changes and filters the view', async () => {
  const account = await createTestAccount();
  const { device } = account;
  await device.pull();
  // The default category already exists on the server, so its id has to be pulled before the tasks
  // can refer to it.
  const home = device.all('category').find(({ isDefault }) => isDefault);
  await device.push({
    category: [{ id: 'garden', name: 'Garden', position: '0100', isDeleted: false }],
    label: [{ id: 'outdoors', name: 'outdoors', color: '#2fc14a' }],
    task: TITLES.map((title, index) => ({
      id: title,
      title,
      categoryId: home?.id,
      position: `800${index}`,
      status: 'UNCHECKED',
      labels: index < 2 ? ['outdoors'] : [],
    })),
  });
  const readStored = async (field: string) => {
    await device.pull();
    // Reads in the order of TITLES, so the results can be compared by position however the store
    // sorts them.
    return TITLES.map((id) => device.get('task', id)?.[field]);
  };

  const { page } = await startApplication({ account });
  await page.setViewportSize({ width: 1600, height: 800 });
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const card = (name: string) => page.locator('.TaskItem__title', { hasText: name });
  const column = (name: string) => page.getByRole('region', { name, exact: true });

  // Move five tasks to another list at once.
  await card('Dust').waitFor();
  await page.locator('.TasksToolBar').getByRole('button', { name: 'More options' }).click();
  await button('Multi-select').click();
  for (const title of TITLES.slice(0, 5)) await card(title).click();
  await expect.poll(() => page.locator('.BatchToolbar output').textContent()).toBe('5 Tasks selected');
  await button('Change list').click();
  await page.locator('.DropdownMenu').getByRole('button', { name: 'Garden' }).click();
  await button('Dismiss').click();
  // The first five tasks have moved, and Dust, which was not selected, keeps its old category.
  await expect.poll(() => readStored('categoryId')).toEqual([...Array(5).fill('garden'), home?.id]);

  // In the column layout, drag one task to Tomorrow and move another by one column with the keyboard.
  await button('View').click();
  await button('Task details: Show').click();
  await page.keyboard.press('Escape');
  await dragTo(page, card('Rake'), column('Tomorrow'));
  await card('Sow').focus();
  await page.keyboard.press('Alt+ArrowLeft');
  await expect.poll(() => getTitles(column('Upcoming'))).toEqual(['Sow']);
  await expect.poll(() => getTitles(column('Tomorrow'))).toEqual(['Rake']);
  // The actual dates depend on the day of the run, so only their presence is compared: Rake and
  // Sow got one by being moved.
  await expect
    .poll(async () => (await readStored('dueDate')).map(Boolean))
    .toEqual([true, true, false, false, false, false]);

  // A filter is kept while a task is open, but is cleared when the user leaves the view.
  await button('Filter').click();
  await page.locator('.DropdownMenu').getByRole('button', { name: 'Tags' }).click();
  await page.locator('.DropdownMenu').getByRole('button', { name: 'Untagged' }).click();
  await page.getByRole('heading', { level: 1 }).click();
  await expect.poll(() => getTitles(page)).toEqual(TITLES.slice(2));
  await card('Weed').click();
  await page.getByRole('dialog').waitFor();
  await page.keyboard.press('Escape');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // The count in the button's name shows that the filter has outlived opening and closing a task.
  await button('Filter (1)').click();
  await page.locator('.DropdownMenu').getByRole('button', { name: 'Tags' }).click();
  // The click on Untagged switches it off again, and outdoors takes its place, so the list turns
  // from the last four tasks to the first two.
  for (const name of ['Untagged', 'outdoors'])
    await page.locator('.DropdownMenu').getByRole('button', { name }).click();
  await expect.poll(() => getTitles(page)).toEqual(['Rake', 'Sow']);

  // The first click only closes the menu.
  await page.getByRole('heading', { level: 1 }).click();
  await page.getByRole('link', { name: 'Next 7 days' }).click();
  await page.getByRole('heading', { name: 'Next 7 days' }).waitFor();
  await expect.poll(() => page.locator('.GroupRenderer').count()).toBe(7);
  await expect.poll(() => getTitles(page)).toEqual(['Rake', 'Sow']);
  await page.getByRole('link', { name: 'All my tasks' }).click();
  // The view before this lists the same two tasks with or without the filter, as only they have a
  // date. All six showing up here proves that it was cleared.
  await expect.poll(() => getTitles(page)).toEqual(TITLES);
});
