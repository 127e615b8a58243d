/*
 * Follows one task from its creation to its repetition using only key presses, then compares what
 * the page shows with what the service has stored. Controls are reached by pressing a key until
 * they have focus, so one that the keyboard can't reach fails the test. Results are read through
 * the account's device, which pulls before each look at the tasks. The last part quits while a
 * text is still being typed and looks for it after a restart.
 */
import type { Locator, Page } from 'playwright';
import { expect, test } from 'vitest';
import { createDataFolder, createTestAccount, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import type { TestAccount } from './TestAccount';

stubMiddayTimeZone();

/**
 * Bounds the search for a control, so that an unreachable one ends in an error instead of an
 * endless loop.
 */
const MAX_KEY_PRESSES = 80;
const TITLE = 'Call the dentist';

/** A PNG of 2 × 2 pixels. */
const PICTURE = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAIAAAACAQMAAABIeJ9nAAAAA1BMVEX/pQDKkkGbAAAADElEQVQI12NgYGAAAAAEAAEnNCcKAAAAAElFTkSuQmCC',
  'base64',
);

/** Presses the key until the control has focus, as a keyboard user would. */
async function focusByKeyboard(page: Page, control: Locator, key = 'Tab'): Promise<void> {
  await control.waitFor();
  for (let count = 0; count < MAX_KEY_PRESSES; count++) {
    // The check comes before the key press, so a control that already has focus isn't left again.
    if (await control.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press(key);
  }
  throw new Error(`Pressing ${key} never focused ${control}`);
}

/**
 * The control is reached with Tab in every case; `key` is only what is pressed once it has focus.
 */
async function press(page: Page, control: Locator, key = 'Enter'): Promise<void> {
  await focusByKeyboard(page, control);
  await page.keyboard.press(key);
}

async function readTasks({ device }: TestAccount) {
  // Pulling first brings the device up to date with the service. Later calls of `device.all` in
  // the test read the data of the latest pull.
  await device.pull();
  return device.all('task');
}

test('creates, edits, repeats and checks a task with only the keyboard, and saves pending text on quit', async () => {
  const account = await createTestAccount();
  const dataFolder = createDataFolder();
  const { page, stop } = await startApplication({ account, dataFolder });
  const { keyboard } = page;
  const main = page.getByRole('main');
  const pane = page.getByRole('region', { name: 'Details' });
  const dialog = page.getByRole('dialog');
  // The exact name keeps a row from matching when its title merely contains the wanted one.
  const getRow = (title: string) =>
    main.getByRole('listitem').filter({ has: page.getByRole('button', { name: title, exact: true }) });
  // The list is a single tab stop; the arrow keys move between its rows.
  const openRow = async (title: string) => {
    await focusByKeyboard(
      page,
      main.getByRole('list').first().locator('button:not([tabindex="-1"])').first(),
    );
    // The search below only moves down, so it has to begin at the first row to reach all of them.
    await keyboard.press('Home');
    await focusByKeyboard(page, getRow(title).getByRole('button', { name: title }), 'ArrowDown');
    await keyboard.press('Enter');
  };
  const findTask = async (title: string) => (await readTasks(account)).find((task) => task.title === title);

  await press(page, page.getByRole('link', { name: /^All my tasks/ }));
  await press(page, main.getByRole('button', { name: 'Add Task' }));
  await main.getByRole('textbox', { name: 'Add Task' }).waitFor();
  // The text is one entry with three parts besides the title: a day, a time and a tag. Later
  // checks find them as a heading, as the hour 17 and as a label.
  await keyboard.type(`${TITLE} tomorrow 5pm #home`);
  await page.getByText('Create tag “home”').waitFor();
  await keyboard.press('Tab');
  await keyboard.press('Enter');
  await keyboard.press('Enter');
  await getRow(TITLE).getByText('5:00PM').waitFor();
  // The field is still open after the first task, so typing can go straight on. The line break is
  // sent as Enter and adds the task.
  await keyboard.type('Water the ferns\n');
  await getRow('Water the ferns').waitFor();
  // The lookahead allows no other heading between "Tomorrow" and the title, so the task must stand
  // in that very group. The `s` flag lets the dot cross line breaks.
  expect(await main.ariaSnapshot()).toMatch(/"Tomorrow"(?:(?!heading).)*"Call the dentist"/s);

  await openRow(TITLE);
  await pane.getByText('#home').waitFor();
  await focusByKeyboard(page, pane.getByRole('textbox', { name: 'Note' }));
  await keyboard.type('Book at https://dentist.example');
  await keyboard.press('Tab');
  // Each line break completes one subtask and leaves the field ready for the next, which gives
  // three subtasks in this order.
  await keyboard.type('Find the card\nAsk for a morning\nNote the time\n');
  await keyboard.press('Escape');
  await pane.getByRole('link', { name: 'https://dentist.example' }).waitFor();

  const warnings: string[] = [];
  page.on('console', (message) => message.type() === 'warning' && warnings.push(message.text()));
  // Start listening early, or the key press can arrive before Playwright intercepts the file chooser.
  const chooser = page.waitForEvent('filechooser');
  await focusByKeyboard(page, pane.getByLabel('Click to add / drop your files here'));
  await keyboard.press('Enter');
  await (await chooser).setFiles({ name: 'tooth.png', mimeType: 'image/png', buffer: PICTURE });
  await press(page, pane.getByRole('button', { name: 'tooth.png', exact: true }));
  const picture = dialog.getByRole('img', { name: 'tooth.png' });
  // An image that hasn't loaded, or failed to, has a natural width of 0. The value 2 shows that
  // the picture was really decoded.
  await expect.poll(() => picture.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBe(2);
  expect(warnings.join()).not.toContain('Mixed Content');
  await keyboard.press('Escape');
  // The locator `dialog` matches any dialog, so the picture's must be gone before the steps below
  // use it for the date dialog.
  await dialog.waitFor({ state: 'detached' });

  await press(page, pane.getByRole('button', { name: /5pm/ }));
  await press(page, dialog.getByRole('button', { name: 'Recurring' }));
  await press(page, dialog.getByRole('checkbox', { name: 'Weekly' }), 'Space');
  // The key pressed here is the value itself: it sets the interval to 2, which the button then
  // shows as 2 weeks.
  await press(page, dialog.getByRole('combobox', { name: 'Repeat Every' }), '2');
  await press(page, dialog.getByRole('button', { name: 'Set' }));
  await pane.getByRole('button', { name: /2 weeks/i }).waitFor();

  await expect
    .poll(() => findTask(TITLE))
    .toMatchObject({
      note: 'Book at https://dentist.example',
      repeatingMethod: 'TASK_REPEAT_WEEK',
      alert: { repeatInterval: 2 },
    });
  // The poll above hands back no value, so the task is read once more for the detailed checks.
  const task = await findTask(TITLE);
  // The hour is computed in this process's time zone, so 5pm gives 17 only if the application runs
  // in the same one.
  expect(new Date(task?.dueDate as number).getHours()).toBe(17);
  expect(task?.labels).toEqual([account.device.all('label').find(({ name }) => name === 'home')?.id]);
  const subTasks = account.device.all('task').filter((other) => other.parentGlobalTaskId === task?.id);
  // Positions are strings and are compared as text. Sorted by them, the subtasks must appear in
  // the order in which they were typed.
  subTasks.sort((a, b) => (String(a.position) < String(b.position) ? -1 : 1));
  expect(subTasks.map(({ title }) => title)).toEqual(['Find the card', 'Ask for a morning', 'Note the time']);
  expect(account.device.all('attachment')).toMatchObject([
    { globalTaskId: task?.id, displayName: 'tooth.png', fileSize: PICTURE.length },
  ]);

  await openRow('Water the ferns');
  await press(page, getRow('Water the ferns').getByRole('checkbox'), 'Space');
  await expect.poll(() => findTask('Water the ferns')).toMatchObject({ status: 'CHECKED' });
  // The details pane still shows this task, because its row was opened above. Its button must undo
  // what the checkbox in the row did.
  await press(page, pane.getByRole('button', { name: 'Completed' }));
  await expect.poll(() => findTask('Water the ferns')).toMatchObject({ status: 'UNCHECKED' });

  // This text is not saved after a delay, so only quitting the application saves it.
  await keyboard.press('Alt+Shift+S');
  await keyboard.type('Fill the can');
  await stop();
  await startApplication({ account, dataFolder });
  await expect.poll(() => findTask('Fill the can')).toMatchObject({ status: 'UNCHECKED' });
});
