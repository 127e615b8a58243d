import { withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';
import { launchApplication } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';
import { createTaskItems } from './createTaskItems';
import { type ProbedWindow, probeEnter, probeScrolling, probeStart, type StartTimes } from './taskViewProbes';

const TASKS = 10_000;
const STARTS = 7;
const ENTERS = 15;
/** Frames come every 16.7 ms; one that is missed makes it 33. */
const LATE_FRAME = 25;
/** Milliseconds for what the last step set off to come to rest. */
const REST = 300;
const PATIENCE = 30_000;

interface ViewCase {
  name: string;
  /** Leads there from where the case before has left off. */
  open(page: Page, listName: string): Promise<unknown>;
  /** The page starts in this view. */
  isFirstScreen?: boolean;
}

const goTo = (page: Page, name: string) => page.getByRole('link', { name }).first().click();

async function toggleTaskDetails(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'View', exact: true }).click();
  await page.getByRole('button', { name: /^(Show|Hide)$/ }).click();
  await page.keyboard.press('Escape');
}

const CASES: readonly ViewCase[] = [
  { name: 'all tasks, pane open', open: (page) => goTo(page, 'All my tasks'), isFirstScreen: true },
  { name: 'one list, pane open', open: goTo },
  { name: 'one list, no pane', open: toggleTaskDetails },
  { name: 'all tasks in columns', open: (page) => goTo(page, 'All my tasks'), isFirstScreen: true },
  { name: 'a fifth of them in seven days', open: (page) => goTo(page, 'Next 7 days'), isFirstScreen: true },
];

/** A probe that waits for something which never comes fails instead of holding up all other measurements. */
function readProbe<Name extends 'startTimes' | 'enterTime'>(page: Page, name: Name) {
  const read = () => page.evaluate((key) => (window as ProbedWindow)[key] as unknown, name);
  return withTimeout(read, PATIENCE) as NonNullable<ProbedWindow[Name]>;
}

async function measureStart(bench: Bench, name: string, page: Page): Promise<void> {
  const probe = await page.addInitScript(probeStart);
  const starts: StartTimes[] = [];
  while (starts.length < STARTS) {
    await page.waitForTimeout(REST);
    await waitUntilSaved(page);
    await page.reload();
    starts.push(await readProbe(page, 'startTimes'));
    await page.keyboard.press('Backspace');
  }
  await probe.dispose();
  bench.report(`${name}: first row`, 'within 700 ms', median(starts.map(({ firstRow }) => firstRow)), 'ms');
  bench.report(`${name}: typing works`, 'within 900 ms', median(starts.map(({ typing }) => typing)), 'ms');
}

async function measureScrolling(bench: Bench, name: string, page: Page): Promise<void> {
  const frames = await page.evaluate(probeScrolling, { frames: 300, step: 60 });
  const onTime = (100 * frames.filter((time) => time < LATE_FRAME).length) / frames.length;
  bench.report(`${name}: a frame of scrolling`, '16.7 ms', median(frames), 'ms');
  bench.report(`${name}: frames on time`, 'at least 95 %', onTime, '%');
}

async function measureEnter(bench: Bench, name: string, page: Page): Promise<void> {
  await page.locator('.AddTask').first().click();
  await page.locator('.AddTask [contenteditable]:focus').waitFor();
  const times: number[] = [];
  while (times.length < ENTERS) {
    const title = `Fetch parcel ${Math.random().toString(36).replace(/[\d.]/g, 'q')}`;
    await page.keyboard.insertText(title);
    await page.waitForTimeout(REST);
    await page.evaluate(probeEnter, title);
    await page.keyboard.press('Enter');
    times.push(await readProbe(page, 'enterTime'));
  }
  bench.report(`${name}: Enter to the new row`, 'within 30 ms', median(times), 'ms');
}

async function measureHeap(bench: Bench, name: string, page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  bench.report(`${name}: the page's heap`, 'under 80 MB', usedSize / 1e6, 'MB');
}

/** Fills the account's default list and gives its name. */
async function fillList({ device }: TestAccount): Promise<string> {
  await device.pull();
  const list = device.all('category').find(({ isDefault }) => isDefault);
  if (!list) throw new Error('The account has no default list');
  const label = ['#0da5f3', '#2fc14a'].map((color, i) => ({ id: `label-${i + 1}`, name: `Tag ${i}`, color }));
  const task = createTaskItems(TASKS).map((item) => ({ ...item, categoryId: list.id }));
  await device.push({ label, task });
  return String(list.name);
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create();
  const listName = await fillList(account);
  const { page, stop } = await launchApplication({ account });
  try {
    await page.setViewportSize({ width: 1280, height: 800 });
    await page.locator('.TaskItem').first().waitFor({ timeout: 120_000 });
    for (const { name: view, open, isFirstScreen } of CASES) {
      const name = `10,000 tasks, ${view}`;
      await open(page, listName);
      if (isFirstScreen) await measureStart(bench, name, page);
      await page.waitForTimeout(REST);
      await measureScrolling(bench, name, page);
      await measureEnter(bench, name, page);
      await measureHeap(bench, name, page);
    }
  } finally {
    await stop();
    await account.close();
  }
}
