/*
 * Plans a day in two applications that share one account: entries are added, dragged, pinned and
 * checked on the first page, and the second must show the same. The clocks then move to the next
 * day, where only pinned entries remain, and both pages add yesterday's entries at once. At the
 * end the account is closed and the first page has to go on offline. A day is read as one string,
 * such as "Milk* Rent Salt✓", so a single comparison covers order, pins and checks.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { MyDayVisibility } from '../../src/service/kinds/enums';
import { createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { drop } from './userSteps';

const DAY = 86_400_000;

stubMiddayTimeZone();

const getRows = (page: Page) => page.getByRole('list', { name: 'My Day' }).getByRole('listitem');
/**
 * Matches text anywhere in the entry, so a title used here must not occur in another entry.
 */
const getRow = (page: Page, title: string) => getRows(page).filter({ hasText: title });
const getSuggestions = (page: Page) => page.getByRole('complementary', { name: 'Suggestions' });

/** Returns the titles in order. "*" marks a pinned entry and "✓" a checked one. */
function readDay(page: Page): Promise<string> {
  return getRows(page).evaluateAll((rows) =>
    rows
      .map((row) => {
        // The button offers the opposite of the current state, so "Unpin" is present just on
        // pinned entries.
        const isPinned = row.querySelector('[aria-label="Unpin"]');
        const isChecked = row.querySelector('[aria-checked="true"]');
        return `${row.querySelector('.MyDayEntry__title')?.textContent}${isPinned ? '*' : ''}${isChecked ? '✓' : ''}`;
      })
      .join(' '),
  );
}

async function expectDay(page: Page, expected: string): Promise<void> {
  await expect.poll(() => readDay(page)).toBe(expected);
}

async function drag(
  page: Page,
  from: ReturnType<typeof getRow>,
  to: ReturnType<typeof getRow>,
): Promise<void> {
  // Hovering scrolls the target into view before it is measured. Its position is then used after
  // the source has been hovered too.
  await to.hover();
  const target = await to.boundingBox();
  if (!target) throw new Error('The drop target is not visible');
  await from.hover();
  await page.mouse.down();
  await page.mouse.move(target.x + target.width / 2, target.y + 20, { steps: 8 });
  await drop(page);
}

test('a day is planned on one device, shown on another, and starts anew after the reset', async () => {
  const account = await createTestAccount({ lastView: 'myday' });
  const { device } = account;
  await device.post('/me/spaces/create', { id: 'team', name: 'Team' });
  await device.post('/me/boards/create', { id: 'kiln', spaceId: 'team', name: 'Kiln' });
  // Rent is due today, which brings it into the suggestions that it is dragged from below.
  await device.push({
    section: [{ id: 'open', boardId: 'kiln', name: 'Open', position: '0001' }],
    task: [{ id: 'rent', title: 'Rent', categoryId: device.all('category')[0]?.id, dueDate: Date.now() }],
  });
  const [{ page }, { page: other }] = await Promise.all([
    startApplication({ account }),
    startApplication({ account }),
  ]);
  await page.getByText('Time to add your first task').waitFor();

  await page.getByRole('button', { name: 'Add Task' }).click();
  await page.keyboard.type('Milk\nBread\nSalt\n');
  // New entries go on top, so the titles appear in the reverse of the order in which they were
  // typed.
  await expectDay(page, 'Salt Bread Milk');
  await page.getByRole('button', { name: 'List', exact: true }).click();
  await page.locator('.DestinationPicker').getByRole('button', { name: 'Kiln' }).click();
  await page.keyboard.type('Glaze\n');
  await expectDay(page, 'Glaze Salt Bread Milk');
  // Only the board was picked, and the task went to its one section.
  await getRow(page, 'Glaze').getByRole('link', { name: 'Team > Kiln > Open' }).waitFor();

  await drag(page, getSuggestions(page).getByText('Rent'), getRow(page, 'Milk'));
  // A suggestion comes first even when dropped on Milk, the last entry. An entry dragged within
  // the day lands at its target instead: Rent then moves to just after Bread.
  await expectDay(page, 'Rent Glaze Salt Bread Milk');
  await drag(page, getRow(page, 'Rent'), getRow(page, 'Bread'));
  await expectDay(page, 'Glaze Salt Bread Rent Milk');
  for (const title of ['Milk', 'Rent']) {
    await getRow(page, title).hover();
    await getRow(page, title).getByRole('button', { name: 'Pin' }).click();
  }
  await getRow(page, 'Salt').getByRole('checkbox').click();
  // Pinned entries rise to the top in the order in which they were pinned, and the checked one
  // sinks to the end.
  await expectDay(page, 'Milk* Rent* Glaze Bread Salt✓');
  await expectDay(other, 'Milk* Rent* Glaze Bread Salt✓');

  const tomorrow = Date.now() + DAY;
  // The service and both pages keep separate clocks, so all three are set to the same moment.
  await device.post('/__test/config', { now: tomorrow });
  for (const each of [page, other]) await each.clock.setSystemTime(tomorrow);
  for (const each of [page, other]) await expectDay(each, 'Milk* Rent*');

  // An unpinned entry belongs to the new day, on every device.
  await getRow(page, 'Rent').hover();
  await getRow(page, 'Rent').getByRole('button', { name: 'Unpin' }).click();
  await expectDay(other, 'Milk* Rent');

  // Both devices add yesterday's entries before either has heard of the other's.
  const shortcuts = [page, other].map((each) =>
    getSuggestions(each).getByRole('button', { name: 'From yesterday 2' }),
  );
  // Both buttons are found before either is clicked. Otherwise the first click could sync and
  // change the other page's button before its turn. Dispatched events also skip the checks that a
  // normal click waits for.
  const handles = await Promise.all(shortcuts.map((shortcut) => shortcut.elementHandle()));
  await Promise.all(handles.map((handle) => handle?.dispatchEvent('click')));
  const readStoredEntries = async () => {
    await device.pull();
    return device
      .all('myDayEntry')
      .filter(({ visibilityStatus }) => Number(visibilityStatus) < MyDayVisibility.DISMISSED);
  };
  // Milk, Rent, Glaze and Bread make four, so adding Glaze and Bread on both devices must not
  // store them twice. Salt was checked and isn't carried over.
  await expect.poll(readStoredEntries).toHaveLength(4);
  // Either order of the two is fine, as the clicks race, but the next check requires both pages to
  // settle on the same one.
  await expect.poll(() => readDay(page)).toMatch(/^Milk\* (Glaze Bread|Bread Glaze) Rent$/);
  await expect.poll(async () => (await readDay(other)) === (await readDay(page))).toBe(true);
  await page.getByRole('link', { name: /^My Day\s*4$/ }).waitFor();

  // Everything but the service's suggestions works offline.
  await account.close();
  await getSuggestions(page).getByRole('textbox', { name: 'Filter' }).fill('brea');
  // Bread is already in the day, so the filter finds nothing. Once removed, it turns up under the
  // same filter.
  await getSuggestions(page).getByText('No matching suggestions found').waitFor();
  await getRow(page, 'Bread').hover();
  await getRow(page, 'Bread').getByRole('button', { name: 'Remove from My Day' }).click();
  await expectDay(page, 'Milk* Glaze Rent');
  await getSuggestions(page).getByText('Bread').click();
  await expectDay(page, 'Milk* Bread Glaze Rent');
});
