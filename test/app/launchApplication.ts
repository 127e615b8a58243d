import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import {
  createRemoteDesktopDriver,
  type RemoteDesktopDriver,
} from '../../src/platform/recorder/RemoteDesktopDriver';
import { connectWithRealFocus } from '../desktop/connectWithRealFocus';
import type { TestDesktop } from '../desktop/TestDesktop';
import type { TestAccount } from './TestAccount';

export const SECRET_KEY = 'test secret key';

export interface LaunchOptions {
  /**
   * Reuse the folder of an earlier launch to restart the same device. By default, a temporary folder is
   * created, and `stop` deletes it.
   */
  dataFolder?: string;
  /** The application uses this account's service instead of its own, and a new device starts signed in. */
  account?: TestAccount;
  environment?: Record<string, string>;
  /** Shows real windows on this desktop instead of running headless. */
  desktop?: Pick<TestDesktop, 'environment'>;
}

export interface RunningApplication {
  readonly browser: Browser;
  /** The main window's page. */
  readonly page: Page;
  /** Inspects and operates the native UI: the tray, menus, global shortcuts and window buttons. */
  readonly desktop: RemoteDesktopDriver;
  readonly process: ChildProcess;
  readonly dataFolder: string;
  readLog(): string;
  stop(): Promise<void>;
  /** Waits for the application to relaunch itself, as it does on sign-out, and returns the new main page. */
  waitForRestart(): Promise<Page>;
}

export function createTemporaryFolder(): string {
  return mkdtempSync(join(tmpdir(), 'velmo-app-'));
}

export function removeFolder(folder: string): void {
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}

/** Milliseconds after which Playwright gives up. It only catches hanging tests, also on a busy machine. */
const ACTION_TIMEOUT = 90_000;

/** Chromium writes the port that it has chosen to this file in its profile. */
const PORT_FILE = 'DevToolsActivePort';

async function connect(
  profileFolder: string,
  application: ChildProcess,
  isHeaded: boolean,
): Promise<Browser> {
  while (application.exitCode === null && application.signalCode === null) {
    try {
      const [port] = readFileSync(join(profileFolder, PORT_FILE), 'utf8').split('\n');
      const endpoint = `http://127.0.0.1:${port}`;
      return await (isHeaded ? connectWithRealFocus(endpoint) : chromium.connectOverCDP(endpoint));
    } catch {
      await wait(50);
    }
  }
  throw new Error('The application exited before its window opened');
}

export function isNewTaskPage(page: Page): boolean {
  return page.url().startsWith(DesktopConfig.DESKTOP_NEW_TASK_MODAL_URI);
}

/**
 * Connects Playwright and waits until the first window has navigated to `url`. Chromium must have been told to listen
 * on port 0, which is any free one: of two applications that are given the same port, one starts without it, and both
 * tests control the other.
 */
export async function attachDriver(
  profileFolder: string,
  application: ChildProcess,
  url: string = DesktopConfig.DESKTOP_URI,
  isHeaded = false,
): Promise<{ browser: Browser; page: Page }> {
  const browser = await connect(profileFolder, application, isHeaded);
  const [context] = browser.contexts();
  if (!context) throw new Error('The browser has no context');
  context.setDefaultTimeout(ACTION_TIMEOUT);
  // On a busy machine, the hidden new-task window may exist by now.
  const page = context.pages().find((page) => !isNewTaskPage(page)) ?? (await context.waitForEvent('page'));
  // Chromium opens the window on a blank page before it navigates.
  await page.waitForURL(({ href }) => href === url, { waitUntil: 'commit' });
  return { browser, page };
}

/**
 * Launches the real application, as `npm start` does, and connects Playwright. The application exits
 * when this process does.
 */
export async function launchApplication(options: LaunchOptions = {}): Promise<RunningApplication> {
  const { dataFolder = createTemporaryFolder(), account, environment, desktop } = options;
  if (account) {
    mkdirSync(dataFolder, { recursive: true });
    if (readdirSync(dataFolder).length === 0) await account.signIn(dataFolder, SECRET_KEY);
  }
  const profileFolder = join(dataFolder, 'browser');
  // The port of an earlier launch may be another application's by now.
  rmSync(join(profileFolder, PORT_FILE), { force: true });
  // The path is relative to the project root, which is the working directory of tests and benchmarks.
  const child = spawn(process.execPath, ['scripts/start.js'], {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: {
      ...process.env,
      VELMO_DATA_DIR: dataFolder,
      VELMO_HEADLESS: desktop ? '0' : '1',
      VELMO_DEBUG: '1',
      VELMO_DEVTOOLS_PORT: '0',
      VELMO_SECRET_KEY: SECRET_KEY,
      VELMO_SERVICE_URL: account?.service.origin ?? '',
      ...desktop?.environment,
      ...environment,
    },
  });
  let log = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream?.setEncoding('utf8').on('data', (text: string) => {
      log += text;
    });
  }
  // The child's own children share its output, so it closes only after all of them have exited.
  const exited = Promise.all([once(child, 'exit'), child.stdout && once(child.stdout, 'close')]);
  const stop = async () => {
    // On Windows a signal would kill the application before it has saved its data.
    if (child.connected) child.disconnect();
    await exited;
    if (!options.dataFolder) removeFolder(dataFolder);
  };

  const attach = () => attachDriver(profileFolder, child, DesktopConfig.DESKTOP_URI, desktop !== undefined);
  let attached = await attach().catch(async (error) => {
    await stop();
    throw new Error(`The application did not start:\n${log}`, { cause: error });
  });
  return {
    get browser() {
      return attached.browser;
    },
    get page() {
      return attached.page;
    },
    desktop: createRemoteDesktopDriver(child),
    process: child,
    dataFolder,
    readLog: () => log,
    stop,
    async waitForRestart() {
      const { browser } = attached;
      if (browser.isConnected()) await new Promise((resolve) => browser.once('disconnected', resolve));
      attached = await attach();
      return attached.page;
    },
  };
}
