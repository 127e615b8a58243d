/*
 * Measures syncing in the running application: how fast an edit reaches another device or window,
 * how long a start takes, and how much memory the main process needs. Every launch goes through
 * `withApplication`, which holds back the work until the page shows all tasks of the account.
 * Tasks are therefore pushed to the account before a launch. The starts and the memory reading
 * share one data folder, which an untimed launch brings up to date first.
 */
import { execFileSync } from 'node:child_process';
import type { Page } from 'playwright';
import { SYNC_TIMINGS } from '../src/main/sync/SyncTimings';
import {
  createTemporaryFolder,
  type LaunchOptions,
  launchApplication,
  type RunningApplication,
  removeFolder,
} from '../test/app/launchApplication';
import {
  findMainProcessId,
  openSecondWindow,
  renameTask,
  waitForTaskCount,
  waitForTitle,
} from '../test/app/mirror';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';
import { pushTasks } from './pushTasks';

type Device = LaunchOptions & { account: TestAccount };

/** Launches the application and calls `work` once the main window's mirror has all of the account's tasks. */
async function withApplication<Result>(
  options: Device,
  work: (application: RunningApplication) => Promise<Result>,
): Promise<Result> {
  const application = await launchApplication(options);
  try {
    // The expected number is what the account's own device holds at this moment.
    await waitForTaskCount(application.page, options.account.device.all('task').length);
    return await work(application);
  } finally {
    // Runs after a failed wait or failed work too, so that no application outlives its
    // measurement.
    await application.stop();
  }
}

/**
 * Renames one task repeatedly in `from` and returns the median time until `to` has the new title.
 * The edits run one after another, so they never overlap.
 */
async function measurePropagation(from: Page, to: Page, id: string, runs: number): Promise<number> {
  const times: number[] = [];
  for (let i = 0; i < runs; i++) {
    // Including the number of runs keeps the titles of two measurements apart: after "Edit 8 of 9"
    // comes "Edit 0 of 41", so a wait can't end at an old title.
    const title = `Edit ${i} of ${runs}`;
    // The wait begins before the rename, so that a fast arrival isn't missed.
    const [arrival, start] = await Promise.all([waitForTitle(to, id, title), renameTask(from, id, title)]);
    times.push(arrival - start);
  }
  return median(times);
}

async function measureEdits(bench: Bench, account: TestAccount): Promise<void> {
  const id = account.device.all('task')[0]?.id as string;
  await withApplication({ account }, (laptop) =>
    withApplication({ account }, async (desktop) => {
      // The engine's deliberate delay before a push is subtracted. If the median were 1,300 ms and
      // the delay 1,000 ms, the report would say 300 ms.
      const devices = (await measurePropagation(laptop.page, desktop.page, id, 9)) - SYNC_TIMINGS.push;
      bench.report(
        'sync: an edit from device to device, excluding the push debounce',
        'under 1000 ms',
        devices,
        'ms',
      );
      // Both windows belong to the same application here, so there is no push delay to subtract.
      const windows = await measurePropagation(await openSecondWindow(laptop), laptop.page, id, 41);
      bench.report('sync: an edit from window to window', 'under 50 ms', windows, 'ms');
    }),
  );
}

/** Measures the whole start-up: the launcher, the main process, the browser and the page. */
async function measureStart(device: Device): Promise<number> {
  const start = Date.now();
  // The page's time origin plus the mark's start time is an epoch time, like `Date.now()`. The
  // mark is set inside the page, so neither the polling for the tasks nor stopping the application
  // counts. Without the mark, the result is NaN instead of a time that looks valid.
  const end = await withApplication(device, ({ page }) =>
    page.evaluate(
      () => performance.timeOrigin + (performance.getEntriesByName('mirror complete')[0]?.startTime ?? NaN),
    ),
  );
  return end - start;
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create();
  const device = { account, dataFolder: createTemporaryFolder() };
  try {
    await pushTasks(account.device, 100);
    await measureEdits(bench, account);
    for (const count of [100, 20_000]) {
      await pushTasks(account.device, count);
      // Downloads the new records into the data folder, so that the timed starts find them on
      // disk.
      await withApplication(device, async () => {});
      const times: number[] = [];
      for (let i = 0; i < 5; i++) times.push(await measureStart(device));
      const name = `sync: start with ${count.toLocaleString('en')} records until the page's mirror is complete`;
      bench.report(name, 'under 1000 ms', median(times), 'ms');
    }
    await pushTasks(account.device, 100_000);
    await withApplication(device, async () => {});
    // `ps` prints the resident memory in kilobytes, so 204,800 becomes 200 MB in the report.
    const kilobytes = await withApplication(device, async (application) =>
      Number(execFileSync('ps', ['-o', 'rss=', '-p', String(findMainProcessId(application))])),
    );
    bench.report('sync: memory of the main process with 100,000 records', '', kilobytes / 1024, 'MB');
  } finally {
    await account.close();
    removeFolder(device.dataFolder);
  }
}
