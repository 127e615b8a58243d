import { mkdirSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { onTestFinished } from 'vitest';
import { describeApplication } from './describeApplication';
import {
  createTemporaryFolder,
  type LaunchOptions,
  launchApplication,
  type RunningApplication,
  removeFolder,
} from './launchApplication';
import { type AccountOptions, TestAccount } from './TestAccount';

/** Creates a data folder for a device that is launched more than once. It is deleted after the test. */
export function createDataFolder(): string {
  const folder = createTemporaryFolder();
  onTestFinished(() => removeFolder(folder));
  return folder;
}

/** Creates an account for the current test. Each `startApplication({ account })` adds a signed-in device. */
export async function createTestAccount(options?: AccountOptions): Promise<TestAccount> {
  const account = await TestAccount.create(options);
  onTestFinished(() => account.close());
  return account;
}

async function saveFailureArtifacts(application: RunningApplication, testName: string): Promise<void> {
  const folder = join('.test-output', testName.replace(/\W+/g, '-'));
  const path = join(folder, String(application.process.pid));
  mkdirSync(folder, { recursive: true });
  writeFileSync(`${path}.log`, application.readLog());
  const pages = application.browser.contexts().flatMap((context) => context.pages());
  await Promise.allSettled(
    pages.map((page, index) => page.screenshot({ path: `${path}-${index}.png`, timeout: 10_000 })),
  );
}

/**
 * Launches the real application for one test. A failure saves screenshots and the log in `.test-output`, and its
 * message says what the application was doing.
 */
export async function startApplication(options?: LaunchOptions): Promise<RunningApplication> {
  const application = await launchApplication(options);
  // `onTestFailed` would run after this hook, when the windows are already closed.
  onTestFinished(async ({ task }) => {
    if (task.result?.state === 'fail') {
      const [error] = task.result.errors ?? [];
      if (error) error.message += `\n${await describeApplication(application)}`;
      await saveFailureArtifacts(application, task.name);
    }
    await application.stop();
  });
  return application;
}
