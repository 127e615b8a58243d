/*
 * Measures the sync engine with a simulated window instead of a browser. For each of three account
 * sizes, a client downloads the records, and then single edits are timed on their way to disk and
 * back. The middle size also times a restart from disk and repeats the edits while many other
 * records wait to be pushed.
 */
import { setTimeout as wait } from 'node:timers/promises';
import type { DesktopSyncPrerender } from '../src/bridge/DesktopSyncPrerender';
import { toModel } from '../src/model/store/logics/toModel';
import { TestAccount } from '../test/app/TestAccount';
import { SyncClient } from '../test/sync/SyncClient';
import { writeRecord } from '../test/sync/writeRecord';
import { type Bench, median } from './Bench';
import { pushTasks } from './pushTasks';

/** Silences `console.info`, because the sync engine logs every request. */
async function withoutInfoLogs<Result>(work: () => Result | Promise<Result>): Promise<Result> {
  const { info } = console;
  console.info = () => {};
  try {
    // Without `await`, the logs would come back as soon as asynchronous work returned its promise.
    return await work();
  } finally {
    console.info = info;
  }
}

/** Measures the time from a window's write, through saving to disk, until the window receives the echo. */
function measureEdit(client: SyncClient): number {
  const window = client.windows[0] as DesktopSyncPrerender;
  // Nothing in the loop awaits, so the whole round trip has to finish within `deliverAll`. Other
  // asynchronous work can't run between two edits.
  const times = Array.from({ length: 501 }, (_, i) => {
    const start = performance.now();
    // Each run edits the first task in the window's map, with a new title each time.
    writeRecord(window, 'task', window.read().task.values().next().value as object, { title: `Edit ${i}` });
    client.pages.deliverAll();
    return performance.now() - start;
  });
  return median(times);
}

/** Changes tasks without giving the engine time to push them. */
function leaveUnsynced(client: SyncClient, count: number): void {
  const window = client.windows[0] as DesktopSyncPrerender;
  // Takes the tasks from the end of the map, while `measureEdit` changes the first one. With
  // 20,000 tasks and a count of 10,000, the edited task isn't among them.
  const tasks = [...window.read().task.values()].slice(-count);
  window.update({ task: tasks.map((task) => toModel('task', { ...task, note: 'Offline', dirty: 1 })) });
  client.pages.deliverAll();
}

async function measureSize(bench: Bench, count: number): Promise<number> {
  const account = await TestAccount.create({
    settings: { job: { polling_interval: 0.02, total_timeout: 120 } },
  });
  await pushTasks(account.device, count);
  const { auth_token: token } = await account.device.post('/__test/session', { email: account.email });
  const client = new SyncClient({
    token,
    serviceOrigin: account.service.origin,
    isWebSocketDisabled: true,
    windowCount: 1,
  });
  // The first download has to end and reach the window before `measureEdit` can pick a task from
  // it.
  while (!client.engine.isReady()) await wait(20);
  client.pages.deliverAll();
  // Runs before any records are left unsynced, so the returned median is the figure to compare the
  // later one with.
  const edit = measureEdit(client);
  if (count === 20_000) {
    await bench.measure(
      'sync: 20,000 records from disk into a mirror, without a browser',
      'under 1000 ms',
      () => client.restart(),
    );
    leaveUnsynced(client, 10_000);
    const name = 'sync: one edit while 10,000 other records are unsynced';
    bench.report(name, 'as without them', measureEdit(client), 'ms');
  }
  client.remove();
  await account.close();
  return edit;
}

export default async function (bench: Bench): Promise<void> {
  for (const count of [1000, 20_000, 100_000]) {
    const edit = await withoutInfoLogs(() => measureSize(bench, count));
    // The target compares the three sizes with each other: the time for 100,000 records should be
    // about that for 1,000.
    const name = `sync: one edit among ${count.toLocaleString('en')} records, to disk and back`;
    bench.report(name, 'does not grow', edit, 'ms');
  }
}
