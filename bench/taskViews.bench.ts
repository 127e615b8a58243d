/*
 * Measures how the task views perform with a large list: page loads, scrolling, memory and adding
 * tasks. One account and one data folder serve all cases, which run in order and build on the
 * state that earlier ones left. Each case uses one launch for loading, scrolling and memory, and
 * then several fresh launches that only time Enter. Timings inside the page come from probe
 * functions that are passed to it.
 */
import { withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';
import { createTemporaryFolder, launchApplication, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { TestAccount } from '../test/app/TestAccount';
import { addTitles } from './addTitles';
import { type Bench, median } from './Bench';
import { createTaskItems } from './createTaskItems';
import { measureHeap, reportFramesOnTime } from './pageFigures';
import { type ProbedWindow, probeScrolling, probeStart, type StartTimes } from './taskViewProbes';

/**
 * The report names spell out this number, so change them together.
 */
const TASK_COUNT = 10_000;
const START_RUNS = 7;
/**
 * Three launches with six tasks each give 18 times per case, three of which are the first after a
 * start.
 */
const ENTER_LAUNCHES = 3;
const TASKS_PER_LAUNCH = 6;
/** How long to let the page settle after a step, in milliseconds. */
const SETTLE_MS = 300;
const PROBE_TIMEOUT_MS = 30_000;

interface ViewCase {
  name: string;
  /** The view's link in the sidebar. Defaults to the list that holds the tasks. */
  link?: string;
  /** Whether to hide the task details first. They stay hidden for the cases that follow. */
  hidesDetails?: boolean;
  /** Whether to also measure a page load that starts in this view. */
  isFirstScreen?: boolean;
}

/**
 * The order matters: hiding the details in the third case also affects the last two. That is why
 * the fourth opens the same link as the first but measures another layout.
 */
const CASES: readonly ViewCase[] = [
  { name: 'all tasks, pane open', link: 'All my tasks', isFirstScreen: true },
  { name: 'one list, pane open' },
  { name: 'one list, no pane', hidesDetails: true },
  { name: 'all tasks in columns', link: 'All my tasks', isFirstScreen: true },
  { name: 'a fifth of them in Next 7 days', link: 'Next 7 days', isFirstScreen: true },
];

/**
 * Finds the button by the start of its label, whatever state follows, and doesn't check that
 * state. A second case with `hidesDetails` would therefore switch the details again.
 */
async function toggleTaskDetails(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'View', exact: true }).click();
  await page.getByRole('button', { name: /^Task details: / }).click();
  await page.keyboard.press('Escape');
}

/** Times out, so that a probe that never resolves doesn't block the remaining measurements. */
async function readStartTimes(page: Page): Promise<StartTimes> {
  // `evaluate` waits for the probe's promise, so an error thrown in the probe arrives here as
  // well.
  const times = await withTimeout(
    () => page.evaluate(() => (window as ProbedWindow).startTimes),
    PROBE_TIMEOUT_MS,
  );
  if (!times) throw new Error('The page has no probe');
  return times;
}

async function measureStart(bench: Bench, name: string, page: Page): Promise<void> {
  // An init script runs in each new document before the page's own scripts, so the probe is in
  // place after every reload.
  const probe = await page.addInitScript(probeStart);
  const starts: StartTimes[] = [];
  while (starts.length < START_RUNS) {
    await page.waitForTimeout(SETTLE_MS);
    // A reload before the last changes are saved could lose them.
    await waitUntilSaved(page);
    await page.reload();
    starts.push(await readStartTimes(page));
    // Removes the letter that the probe typed. The probe expects the field to contain exactly one
    // "x", so the next run should start from an empty one.
    await page.keyboard.press('Backspace');
  }
  // From here on, a page load no longer types into the quick-add bar.
  await probe.dispose();
  bench.report(`${name}: first row`, 'within 700 ms', median(starts.map(({ firstRow }) => firstRow)), 'ms');
  bench.report(
    `${name}: first typed letter`,
    'within 900 ms',
    median(starts.map(({ typing }) => typing)),
    'ms',
  );
}

async function measureScrolling(bench: Bench, name: string, page: Page): Promise<void> {
  // Scrolls 300 times 60, or 18,000 pixels. The probe throws unless the list is at least twice as
  // tall, 36,000 pixels.
  const frames = await page.evaluate(probeScrolling, { frames: 300, step: 60 });
  // The target is the length of one frame at 60 frames per second.
  bench.report(`${name}: frame time while scrolling`, '16.7 ms', median(frames), 'ms');
  reportFramesOnTime(bench, `${name}: frames on time`, frames);
}

/** Returns the time from each Enter until the new task's row is painted. */
async function addTasks(page: Page): Promise<number[]> {
  await page.locator('.SmartTypeMulticolumn').first().click();
  return addTitles(page, { count: TASKS_PER_LAUNCH, shownIn: '.TaskItem__title' });
}

function reportEnter(bench: Bench, name: string, launches: readonly number[][]): void {
  const times = launches.flat();
  // `slice` takes the first time of each launch and adds nothing for an empty one. These times
  // also stay in `times`, so they count towards the median and the slowest Enter.
  const firsts = launches.flatMap((launch) => launch.slice(0, 1));
  bench.report(`${name}: Enter to new row`, 'within 30 ms', median(times), 'ms');
  bench.report(`${name}: first Enter after a start`, 'within 50 ms', median(firsts), 'ms');
  bench.report(`${name}: slowest Enter of ${times.length}`, 'within 50 ms', Math.max(...times), 'ms');
}

/** Fills the account's default list with tasks and returns the list's name. */
async function fillList({ device }: TestAccount): Promise<string> {
  // The device knows the account's default list only after pulling.
  await device.pull();
  const list = device.all('category').find(({ isDefault }) => isDefault);
  if (!list) throw new Error('The account has no default list');
  const label = ['#0da5f3', '#2fc14a'].map((color, i) => ({ id: `label-${i + 1}`, name: `Tag ${i}`, color }));
  // All tasks go into one list, so that the cases without a link show the full number too.
  const task = createTaskItems(TASK_COUNT).map((item) => ({ ...item, categoryId: list.id }));
  await device.push({ label, task });
  return String(list.name);
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create();
  const listName = await fillList(account);
  const dataFolder = createTemporaryFolder();

  /** Starts the application anew, because a reloaded page would reuse the code that was already compiled. */
  async function inView<Result>(link: string, measure: (page: Page) => Promise<Result>): Promise<Result> {
    const { page, stop } = await launchApplication({ account, dataFolder });
    try {
      await page.setViewportSize({ width: 1280, height: 800 });
      // Waits for the tasks before changing the view. The long limit leaves room for the first
      // launch, which has no local data yet.
      await page.locator('.TaskItem').first().waitFor({ timeout: 120_000 });
      await page.getByRole('link', { name: link }).first().click();
      await page.waitForTimeout(SETTLE_MS);
      // Without `await`, the application would stop while the measurement is still running.
      return await measure(page);
    } finally {
      await stop();
    }
  }

  try {
    for (const { name: view, link = listName, hidesDetails, isFirstScreen } of CASES) {
      const name = `10,000 tasks, ${view}`;
      await inView(link, async (page) => {
        if (hidesDetails) await toggleTaskDetails(page);
        if (isFirstScreen) await measureStart(bench, name, page);
        await page.waitForTimeout(SETTLE_MS);
        await measureScrolling(bench, name, page);
        // The times are dropped here. The call makes the heap figure include the use of the
        // quick-add bar.
        await addTasks(page);
        await measureHeap(bench, name, page);
      });
      const launches: number[][] = [];
      // The launches run one at a time, since they share the data folder. Nothing removes the
      // added tasks: four launches with six each make the account grow by 24 per case, which is
      // little beside 10,000.
      while (launches.length < ENTER_LAUNCHES) launches.push(await inView(link, addTasks));
      reportEnter(bench, name, launches);
    }
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
