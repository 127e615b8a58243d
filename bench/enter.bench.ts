/*
 * Measures how long a new title takes to show after Enter, in a list of 10,000 tasks and on a
 * board of 5,000 cards. Both cases use one account and one data folder, which an unmeasured launch
 * fills first. Each case then starts the application five times and adds three titles per start.
 */
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { addTitles } from './addTitles';
import { type Bench, median } from './Bench';
import { createLargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { SETTLE_MS } from './pageFigures';
import { pushTasks } from './pushTasks';

const LAUNCHES = 5;
const TITLES_PER_LAUNCH = 3;
const TASK_COUNT = 10_000;
const FIRST_SYNC_TIMEOUT_MS = 120_000;

interface EnterCase {
  name: string;
  /** The view's link in the sidebar. */
  link: string;
  /** A selector of the titles that the view shows. */
  shownIn: string;
  /**
   * The usual goal is for the median of all times, the slowest for the median of each launch's
   * longest time.
   */
  goals: { usual: string; slowest: string };
}

const TASKS: EnterCase = {
  name: 'Enter until the new task shows among 10,000',
  link: 'All my tasks',
  shownIn: '.TaskItem__title',
  goals: { usual: 'within 24 ms', slowest: 'within 40 ms' },
};
const CARDS: EnterCase = {
  name: 'Enter until the new card shows among 5,000',
  link: 'Large board',
  shownIn: '.CardTileTitle',
  goals: { usual: 'within 50 ms', slowest: '' },
};

async function openView(page: Page, { link, shownIn }: EnterCase): Promise<void> {
  await page.getByRole('link', { name: link }).first().click({ timeout: FIRST_SYNC_TIMEOUT_MS });
  // The long timeout is for the first launch, where titles appear only after the download.
  await page.locator(shownIn).first().waitFor({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
}

export default async function (bench: Bench): Promise<void> {
  const { account } = await createLargeBoard();
  await pushTasks(account.device, TASK_COUNT);
  const dataFolder = createTemporaryFolder();
  const inApplication = createMeasuring({ account, dataFolder });
  try {
    // The first launch downloads the records. The others read them from disk, as an everyday start does.
    await inApplication(async (page) => {
      await openView(page, TASKS);
      await waitUntilSaved(page);
    });
    for (const view of [TASKS, CARDS]) {
      // Keeps the times of each launch apart, because the slowest one is looked up per launch.
      const launches: number[][] = [];
      while (launches.length < LAUNCHES) {
        const times = await inApplication(async (page) => {
          await openView(page, view);
          await page.locator('.SmartTypeMulticolumn').first().click();
          return addTitles(page, { count: TITLES_PER_LAUNCH, shownIn: view.shownIn });
        });
        launches.push(times);
      }
      // Flattening joins the five launches into 15 times.
      bench.report(view.name, view.goals.usual, median(launches.flat()), 'ms');
      // A launch with 20, 30 and 25 ms counts as 30. The median of the five results then keeps one
      // unusually slow launch from deciding the figure.
      const slowest = launches.map((times) => Math.max(...times));
      bench.report(
        `${view.name}, slowest of the first ${TITLES_PER_LAUNCH}`,
        view.goals.slowest,
        median(slowest),
        'ms',
      );
    }
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
