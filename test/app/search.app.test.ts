/*
 * Searches with the service closed, so the results can come just from what the device has stored.
 * The queries cover a title without its accents, a card name, a subtask, a checklist item and a
 * note. A match inside a task or card must open the task or card that contains it.
 */
import { expect, test } from 'vitest';
import { createTestAccount, startApplication } from './startApplication';

test('finds tasks, cards and their contents while offline, and Enter opens the best result', async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { device } = account;
  const categoryId = device.all('category').find(({ isDefault }) => isDefault)?.id;
  const sectionId = device.all('section')[0]?.id;
  const task = { categoryId, status: 'UNCHECKED', position: '8000' };
  // 'milk' is a subtask of 'shopping', so the query for milk is expected to open the parent's
  // title.
  await device.push({
    task: [
      { ...task, id: 'dessert', title: 'Crème brûlée', note: 'Borrow a blowtorch' },
      { ...task, id: 'shopping', title: '明天去超市' },
      { ...task, id: 'milk', title: '买牛奶和面包', parentGlobalTaskId: 'shopping' },
    ],
    card: [{ id: 'raku', sectionId, name: 'Raku weekend', position: '8000' }],
    cardChecklist: [{ id: 'packing', cardId: 'raku', name: 'Packing', position: '8000' }],
    checklistItem: [{ id: 'sawdust', checklistId: 'packing', name: 'Sawdust', position: '8000' }],
  });
  const { page } = await startApplication({ account });
  // The board's link shows that the data has arrived. Closing the service earlier could leave
  // nothing to search.
  await page.getByRole('link', { name: 'Spring collection' }).waitFor();
  await account.close();

  for (const [query, title] of [
    ['creme brul', 'Crème brûlée'],
    ['raku', 'Raku weekend'],
    ['牛奶', '明天去超市'],
    ['sawd', 'Raku weekend'],
    ['blowtorch', 'Crème brûlée'],
  ] as const) {
    await page.keyboard.press('Control+f');
    await page.getByRole('textbox', { name: 'Search', exact: true }).fill(query);
    await page.keyboard.press('Enter');
    // Titles are edited in text areas, so they are read from `value` and not from the text of the
    // page.
    const readTexts = () =>
      page
        .locator('textarea')
        .evaluateAll((areas) => areas.map((area) => (area as HTMLTextAreaElement).value));
    await expect.poll(readTexts).toContain(title);
    // An opened card covers the page as a dialog and is closed before the next search.
    if (title === 'Raku weekend') {
      await page.keyboard.press('Escape');
      await page.getByRole('dialog').waitFor({ state: 'detached' });
    }
  }
});
