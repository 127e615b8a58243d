/*
 * Starts the application twice with the same account and data folder and returns the second run.
 * The first run must have stopped before the second opens the folder that it filled.
 */
import type { RunningApplication } from '../app/launchApplication';
import { createDataFolder } from '../app/startApplication';
import type { TestAccount } from '../app/TestAccount';
import { startOnDesktop } from './startDesktop';
import type { TestDesktop } from './TestDesktop';

export async function startWithHotkey(
  desktop: TestDesktop,
  account: TestAccount,
): Promise<RunningApplication> {
  const options = { account, dataFolder: createDataFolder() };
  await (await startOnDesktop(desktop, options)).application.stop();
  const { application } = await startOnDesktop(desktop, options);
  await desktop.waitForTrayIcon();
  return application;
}
