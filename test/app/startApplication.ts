import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';
import {
  createTemporaryFolder,
  type LaunchOptions,
  launchApplication,
  type RunningApplication,
  removeFolder,
} from './launchApplication';
import { type AccountOptions, TestAccount } from './TestAccount';

/** For a device that starts more than once. */
export function createDataFolder(): string {
  const folder = createTemporaryFolder();
  onTestFinished(() => removeFolder(folder));
  return folder;
}

/** Each `startApplication({ account })` is then one more device that is signed in to it. */
export async function createTestAccount(options?: AccountOptions): Promise<TestAccount> {
  const account = await TestAccount.create(options);
  onTestFinished(() => account.close());
  return account;
}

async function leaveTraces(application: RunningApplication, testName: string): Promise<void> {
  const folder = join('.test-output', testName.replace(/\W+/g, '-'));
  const path = join(folder, String(application.process.pid));
  mkdirSync(folder, { recursive: true });
  writeFileSync(`${path}.log`, application.readLog());
  const pages = application.browser.contexts().flatMap((context) => context.pages());
  await Promise.allSettled(
    pages.map((page, index) => page.screenshot({ path: `${path}-${index}.png`, timeout: 10_000 })),
  );
}

/** Starts the real application for one test; a failed test leaves screenshots and the log in `.test-output`. */
export async function startApplication(options?: LaunchOptions): Promise<RunningApplication> {
  const application = await launchApplication(options);
  // The hooks for failed tests run after this one, when no window is left to look at.
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') await leaveTraces(application, task.name);
    await application.stop();
  });
  return application;
}
