import { execFileSync } from 'node:child_process';
import type { Page } from 'playwright';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import type { TaskRecord } from '../../src/model/records/TaskRecord';
import type { RunningApplication } from './launchApplication';

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

/** Opens the new-task window, which has its own mirror of the store. */
export async function openSecondWindow({ page, desktop }: RunningApplication): Promise<Page> {
  const [second] = await Promise.all([page.context().waitForEvent('page'), desktop.clickTray()]);
  await second.getByRole('textbox').first().waitFor();
  return second;
}

/** Returns the time of the write in epoch milliseconds, once the main process has received it. */
export function renameTask(page: Page, id: string, title: string): Promise<number> {
  return page.evaluate(
    ([id, title]) =>
      new Promise<number>((resolve) => {
        const { sync, storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
        const { task, clientSyncCounter: titleSyncCounter } = sync.read();
        const time = performance.timeOrigin + performance.now();
        sync.update({ task: [{ ...task.get(id), title, titleSyncCounter, dirty: 1 } as TaskRecord] });
        // Messages are delivered in order, so this response confirms that the update has arrived.
        void storage.getItemAsync('anything').then(() => resolve(time));
      }),
    [id, title] as const,
  );
}

/** Returns the time in epoch milliseconds at which the page's mirror had the new title. */
export function waitForTitle(page: Page, id: string, title: string): Promise<number> {
  return page.evaluate(
    ([id, title]) =>
      new Promise<number>((resolve) => {
        const { sync } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
        const check = () => {
          if (sync.read().task.get(id)?.title !== title) return;
          resolve(performance.timeOrigin + performance.now());
          for (const off of offs) off();
        };
        const offs = [sync.on('sync', check), sync.on('will-update', check)];
        check();
      }),
    [id, title] as const,
  );
}

/** Resolves when the page knows that the service is unreachable. */
export async function waitForOffline(page: Page): Promise<void> {
  await page.waitForFunction(
    () => !(window as unknown as BridgeWindow).VelmoDesktopBridge.sync.isOnline(),
    undefined,
    { polling: 100 },
  );
}

export async function waitForTaskCount(page: Page, count: number): Promise<void> {
  await page.waitForFunction(
    (count) =>
      (window as unknown as Partial<BridgeWindow>).VelmoDesktopBridge?.sync.read().task.size === count,
    count,
    { polling: 100, timeout: 120_000 },
  );
}

/** Returns the PID of the launcher's child process that runs main.js. */
export function findMainProcessId({ process }: RunningApplication): number {
  return Number(execFileSync('pgrep', ['-P', String(process.pid), '-f', 'main.js'], { encoding: 'utf8' }));
}

/**
 * Call this before reloading: with unsynced changes the page asks for confirmation, which blocks the reload.
 */
export async function waitUntilSaved(page: Page): Promise<void> {
  await page.waitForFunction(() => !(window as unknown as BridgeWindow).VelmoDesktopBridge.sync.isDirty());
}
