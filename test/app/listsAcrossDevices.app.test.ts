/*
 * Runs one new account through the whole application: lists, tasks and settings are made on a
 * first device, which is then restarted from the same data folder, and a second device signs in
 * with a fresh one. Both must show the same views, theme and language. The second device then
 * edits by keyboard alone, and the restarted first device must receive those edits while it runs.
 * The applications share one service started by the test, and their page errors gather in one
 * array that must still be empty at the end.
 */
import type { Locator, Page } from 'playwright';
import { expect, onTestFinished, test } from 'vitest';
import type { Mail } from '../../src/service/mail/Mailbox';
import { startService } from '../../src/service/startService';
import { createDataFolder, startApplication } from './startApplication';
import { stubMiddayTimeZone } from './stubMiddayTimeZone';
import { chooseInSettings, createAccount, drop, signIn, waitForFocus, waitForSignedIn } from './userSteps';

stubMiddayTimeZone();

const sidebar = (page: Page) => page.getByRole('navigation', { name: 'Lists' });
const sidebarRow = (page: Page, name: string) => sidebar(page).getByRole('link', { name });
/**
 * The exact name keeps a title from also matching a longer one that contains it, which Playwright
 * would reject as ambiguous on a click.
 */
const row = (page: Page, name: string) =>
  page.locator('[data-row]').getByRole('button', { name, exact: true });
const checkbox = (page: Page, hasText: string) =>
  page.locator('[data-row]', { hasText }).getByRole('checkbox');
const paneTitle = (page: Page) => page.getByRole('article').getByRole('textbox', { name: 'Title' });

/** Returns the group and task titles from top to bottom. Checked tasks are prefixed with "✓ ". */
function readRows(page: Page): Promise<string[]> {
  // evaluateAll doesn't wait and gives an empty array when there are no rows, so callers poll.
  // Sorting by the data-row number makes the result independent of the order of the nodes: rows
  // numbered 2, 0, 1 are read as 0, 1, 2.
  return page.locator('[data-row]').evaluateAll((rows) =>
    rows
      .toSorted((a, b) => Number(a.dataset.row) - Number(b.dataset.row))
      .map((row) => {
        // Covers both ARIA checkboxes and native inputs. A group heading has neither, so it gets
        // no prefix.
        const tick = row.querySelector('[aria-checked="true"], :checked') ? '✓ ' : '';
        return tick + row.querySelector('[data-row-focus]')?.textContent;
      }),
  );
}

async function expectView(page: Page, name: string, rows: readonly string[]): Promise<void> {
  // The view stays open afterwards, so later steps start from the list that was checked last.
  await sidebarRow(page, name).click();
  await expect.poll(() => readRows(page)).toEqual(rows);
}

async function expectThemeAndLanguage(page: Page, theme: string, language: string): Promise<void> {
  await page.locator(`html.u-velmo-${theme}-theme[lang="${language}"]`).waitFor();
}

async function nameList(page: Page, name: string): Promise<void> {
  // Keystrokes go to whatever has the focus, so typing must not start before the title field has
  // it.
  await waitForFocus(page, '[placeholder="Add a list title"]');
  await page.keyboard.type(`${name}\n`);
  await sidebar(page).locator('[aria-current]', { hasText: name }).waitFor();
  // The next step may click the page, which a dialog that is still open would cover.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
}

async function typeTasks(page: Page, ...titles: string[]): Promise<void> {
  await waitForFocus(page, '[contenteditable="true"]');
  for (const title of titles) {
    await page.keyboard.type(`${title}\n`);
    // Waiting for each row before typing the next title keeps the entries separate and in order.
    await row(page, title).waitFor();
  }
  await page.keyboard.press('Escape');
}

async function retype(page: Page, text: string): Promise<void> {
  // Works on the focused field, so the caller must focus it first. The typed text replaces the
  // selection and the newline commits it.
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type(`${text}\n`);
}

async function drag(page: Page, source: Locator, target: Locator): Promise<void> {
  await source.hover();
  await page.mouse.down();
  const box = await target.boundingBox();
  if (!box) throw new Error('The target is not rendered');
  // Aims 2 pixels above the bottom edge, so a target at y 100 with height 40 is left at y 138, in
  // its lower half. The 12 steps send the moves in between that a drag needs to be noticed.
  await page.mouse.move(box.x + box.width / 2, box.y + box.height - 2, { steps: 12 });
  await drop(page);
}

async function tabTo(page: Page, target: Locator, key = 'Tab'): Promise<void> {
  // The focus is checked before each press, so a focused target needs none and one up to 39
  // presses away is found. The limit turns a focus that never arrives into an error instead of an
  // endless loop.
  for (let presses = 0; presses < 40; presses++) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press(key);
  }
  throw new Error(`Pressing ${key} never focused ${target}`);
}

async function switchTo(page: Page, ...rows: string[]): Promise<void> {
  await chooseInSettings(page, ...rows);
  await page.keyboard.press('Escape');
  await page.locator('.SettingsMenu').waitFor({ state: 'detached' });
}

test('the lists, tasks and settings of a new user survive a restart and sync with a second device', async () => {
  const mails: Mail[] = [];
  const service = await startService({ onMail: (mail) => mails.push(mail) });
  // Registered right after the start, so the service is closed even if a later step fails.
  onTestFinished(() => service.close());
  const environment = { VELMO_SERVICE_URL: service.origin };
  const dataFolder = createDataFolder();
  const pageErrors: string[] = [];
  const start = async (options: { dataFolder?: string }) => {
    const application = await startApplication({ ...options, environment });
    application.page.on('pageerror', (error) => pageErrors.push(error.message));
    return application;
  };

  const first = await start({ dataFolder });
  const { page } = first;
  await createAccount(page);
  await page.getByRole('heading', { name: 'All my tasks' }).waitFor();
  for (const name of ['Garden', 'House']) {
    await page.getByRole('button', { name: 'Add a new list' }).click();
    await nameList(page, name);
  }
  await page.getByRole('button', { name: 'Add Task' }).click();
  // The misspelt title is corrected below, so the later views show that changed titles are synced
  // too, not just new tasks.
  await typeTasks(page, 'Oil the gate', 'Water the ferns', 'Descale the ketle');

  // House was added last and is still open, so this heading is its title.
  await page.getByRole('heading', { level: 1 }).getByRole('textbox').click();
  await retype(page, 'Household');
  await row(page, 'Descale the ketle').click();
  // Until the pane shows this task, retyping could overwrite the title of another one.
  await expect.poll(() => paneTitle(page).inputValue()).toBe('Descale the ketle');
  await paneTitle(page).click();
  await retype(page, 'Descale the kettle');
  await checkbox(page, 'Water the ferns').click();
  await drag(page, row(page, 'Oil the gate'), sidebarRow(page, 'Garden'));
  await expectView(page, 'Garden', ['Oil the gate']);
  await sidebarRow(page, 'All my tasks').click();
  await drag(page, row(page, 'Descale the kettle'), row(page, 'Tomorrow'));

  // Takes its own page, as the first device, its restart and the second device must all pass the
  // same checks. Group headings count as rows, so the position of a task also shows its group.
  const expectAllEdits = async (page: Page) => {
    await expectView(page, 'All my tasks', [
      ...['Today', 'Tomorrow', 'Descale the kettle', 'Upcoming'],
      ...['Someday', 'Oil the gate', '✓ Water the ferns'],
    ]);
    await expectView(page, 'Garden', ['Oil the gate']);
    await expectView(page, 'Household', ['Descale the kettle', '✓ Water the ferns']);
  };
  await expectAllEdits(page);

  await switchTo(page, 'Theme', 'Dark');
  await switchTo(page, 'Language', 'Deutsch');
  await expectThemeAndLanguage(page, 'dark', 'de');
  // The menu is labelled in the current language, so each switch has to use the words that the
  // previous one brought.
  await switchTo(page, 'Sprache', 'عربي');
  // Arabic runs from right to left, which moves the sidebar from the left edge to the right,
  // beyond x 500.
  await expect
    .poll(async () => (await page.locator('.AppSidebarProfile').boundingBox())?.x)
    .toBeGreaterThan(500);
  await switchTo(page, 'اللغة', 'English');
  await expectThemeAndLanguage(page, 'dark', 'en');
  // The second device can get these edits only through the service, so they must be uploaded
  // before the application stops.
  await page.getByTestId('app-sidebar-sync-idle').waitFor();
  await first.stop();

  const restarted = (await start({ dataFolder })).page;
  await waitForSignedIn(restarted);
  await expectThemeAndLanguage(restarted, 'dark', 'en');
  await expectAllEdits(restarted);

  const second = (await start({})).page;
  // The code is looked up when signIn asks for it, and findLast passes over mails that have none.
  await signIn(second, async () => String(mails.findLast(({ code }) => code)?.code));
  await expectThemeAndLanguage(second, 'dark', 'en');
  await expectAllEdits(second);

  // Make similar edits with only the keyboard, and check that the first device receives them.
  const { keyboard } = second;
  await keyboard.press('Alt+l');
  await nameList(second, 'Books');
  await keyboard.press('Alt+n');
  await typeTasks(second, 'Return the atlas', 'Find the bookmark');
  await tabTo(second, second.locator('[data-row-focus]').first(), 'Shift+Tab');
  await tabTo(second, row(second, 'Find the bookmark'), 'ArrowDown');
  await keyboard.press('Enter');
  await expect.poll(() => paneTitle(second).inputValue()).toBe('Find the bookmark');
  await keyboard.press('Alt+Shift+t');
  await retype(second, 'Find the red bookmark');
  await keyboard.press('Alt+Shift+l');
  await second.getByRole('dialog').waitFor();
  await tabTo(second, second.getByRole('dialog').getByRole('button', { name: 'Garden' }));
  await keyboard.press('Enter');
  await expect.poll(() => readRows(second)).toEqual(['Return the atlas']);

  await tabTo(second, sidebarRow(second, 'All my tasks'), 'Shift+Tab');
  await keyboard.press('Enter');
  await tabTo(second, row(second, 'Today'));
  await tabTo(second, row(second, 'Descale the kettle'), 'ArrowDown');
  // Moves the task from Tomorrow up to Today, as the first device's rows confirm below.
  await keyboard.press('Alt+ArrowLeft');
  await tabTo(second, row(second, 'Return the atlas'), 'ArrowDown');
  await tabTo(second, checkbox(second, 'Return the atlas'), 'Shift+Tab');
  await keyboard.press('Space');

  await expectView(restarted, 'Books', ['✓ Return the atlas']);
  await expectView(restarted, 'Garden', ['Find the red bookmark', 'Oil the gate']);
  await sidebarRow(restarted, 'All my tasks').click();
  await expect
    .poll(async () => (await readRows(restarted)).slice(0, 3))
    .toEqual(['Today', 'Descale the kettle', 'Tomorrow']);
  expect(pageErrors).toEqual([]);
});
