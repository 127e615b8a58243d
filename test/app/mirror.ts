import { execFileSync } from 'node:child_process';
import type { Page } from 'playwright';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import type { TaskRecord } from '../../src/model/records/TaskRecord';
import type { RunningApplication } from './launchApplication';

type OwnWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

/** The window for new tasks, which has a mirror of its own. */
export async function openSecondWindow({ page, desktop }: RunningApplication): Promise<Page> {
  const [second] = await Promise.all([page.context().waitForEvent('page'), desktop.clickTray()]);
  await second.getByRole('textbox').first().waitFor();
  return second;
}

/** Gives the moment of the write, in epoch milliseconds. The main process has it when this ends. */
export function renameTask(page: Page, id: string, title: string): Promise<number> {
  return page.evaluate(
    ([id, title]) =>
      new Promise<number>((resolve) => {
        const { sync, storage } = (window as unknown as OwnWindow).VelmoDesktopBridge;
        const { task, clientSyncCounter: titleSyncCounter } = sync.read();
        const time = performance.timeOrigin + performance.now();
        sync.update({ task: [{ ...task.get(id), title, titleSyncCounter, dirty: 1 } as TaskRecord] });
        // Messages keep their order.
        void storage.getItemAsync('anything').then(() => resolve(time));
      }),
    [id, title] as const,
  );
}

/** Gives the moment at which the page's mirror announced it. */
export function waitForTitle(page: Page, id: string, title: string): Promise<number> {
  return page.evaluate(
    ([id, title]) =>
      new Promise<number>((resolve) => {
        const { sync } = (window as unknown as OwnWindow).VelmoDesktopBridge;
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

export async function waitForTaskCount(page: Page, count: number): Promise<void> {
  await page.waitForFunction(
    (count) => (window as unknown as Partial<OwnWindow>).VelmoDesktopBridge?.sync.read().task.size === count,
    count,
    { polling: 100, timeout: 120_000 },
  );
}

/** The launcher's only child, as long as the service is the test's. */
export function findMainProcessId({ process }: RunningApplication): number {
  return Number(execFileSync('pgrep', ['-P', String(process.pid), '-f', 'main.js'], { encoding: 'utf8' }));
}

/** Until then a reload asks whether to leave, and nobody says yes. */
export async function waitUntilSaved(page: Page): Promise<void> {
  await page.waitForFunction(() => !(window as unknown as OwnWindow).VelmoDesktopBridge.sync.isDirty());
}
