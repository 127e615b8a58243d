import { withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';
import { launchApplication } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';
import { createTaskItems } from './createTaskItems';
import { type ProbedWindow, probeEnter, probeScrolling, probeStart, type StartTimes } from './taskViewProbes';

const TASK_COUNT = 10_000;
const START_RUNS = 7;
const ENTER_RUNS = 15;
/** A frame normally takes 16.7 ms, and 33 ms if one is dropped. */
const LATE_FRAME_MS = 25;
/** How long to let the page settle after a step, in milliseconds. */
const SETTLE_MS = 300;
const PROBE_TIMEOUT_MS = 30_000;

interface ViewCase {
  name: string;
  /** Navigates to this view from the previous case's view. */
  open(page: Page, listName: string): Promise<unknown>;
  /** Whether to also measure a page load that starts in this view. */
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
  { name: 'a fifth of them in Next 7 days', open: (page) => goTo(page, 'Next 7 days'), isFirstScreen: true },
];

/** Times out, so that a probe that never resolves doesn't block the remaining measurements. */
function readProbe<Name extends 'startTimes' | 'enterTime'>(page: Page, name: Name) {
  const read = () => page.evaluate((key) => (window as ProbedWindow)[key] as unknown, name);
  return withTimeout(read, PROBE_TIMEOUT_MS) as NonNullable<ProbedWindow[Name]>;
}

async function measureStart(bench: Bench, name: string, page: Page): Promise<void> {
  const probe = await page.addInitScript(probeStart);
  const starts: StartTimes[] = [];
  while (starts.length < START_RUNS) {
    await page.waitForTimeout(SETTLE_MS);
    await waitUntilSaved(page);
    await page.reload();
    starts.push(await readProbe(page, 'startTimes'));
    await page.keyboard.press('Backspace');
  }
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
  const frames = await page.evaluate(probeScrolling, { frames: 300, step: 60 });
  const onTime = (100 * frames.filter((time) => time < LATE_FRAME_MS).length) / frames.length;
  bench.report(`${name}: frame time while scrolling`, '16.7 ms', median(frames), 'ms');
  bench.report(`${name}: frames on time`, 'at least 95 %', onTime, '%');
}

async function measureEnter(bench: Bench, name: string, page: Page): Promise<void> {
  await page.locator('.SmartTypeMulticolumn').first().click();
  await page.locator('.SmartTypeMulticolumn [contenteditable]:focus').waitFor();
  const times: number[] = [];
  while (times.length < ENTER_RUNS) {
    const title = `Fetch parcel ${Math.random().toString(36).replace(/[\d.]/g, 'q')}`;
    await page.keyboard.insertText(title);
    await page.waitForTimeout(SETTLE_MS);
    await page.evaluate(probeEnter, title);
    await page.keyboard.press('Enter');
    times.push(await readProbe(page, 'enterTime'));
  }
  bench.report(`${name}: from Enter until the new row is painted`, 'within 30 ms', median(times), 'ms');
}

async function measureHeap(bench: Bench, name: string, page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  bench.report(`${name}: the page's heap`, 'under 80 MB', usedSize / 1e6, 'MB');
}

/** Fills the account's default list with tasks and returns the list's name. */
async function fillList({ device }: TestAccount): Promise<string> {
  await device.pull();
  const list = device.all('category').find(({ isDefault }) => isDefault);
  if (!list) throw new Error('The account has no default list');
  const label = ['#0da5f3', '#2fc14a'].map((color, i) => ({ id: `label-${i + 1}`, name: `Tag ${i}`, color }));
  const task = createTaskItems(TASK_COUNT).map((item) => ({ ...item, categoryId: list.id }));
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
      await page.waitForTimeout(SETTLE_MS);
      await measureScrolling(bench, name, page);
      await measureEnter(bench, name, page);
      await measureHeap(bench, name, page);
    }
  } finally {
    await stop();
    await account.close();
  }
}
