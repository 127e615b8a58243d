import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, readdirSync, rmSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { type Browser, chromium, type Page } from 'playwright';
import { DesktopConfig } from '../../src/model/ipc/DesktopConfig';
import {
  createRemoteDesktopDriver,
  type RemoteDesktopDriver,
} from '../../src/platform/recorder/RemoteDesktopDriver';
import type { TestAccount } from './TestAccount';

const SECRET_KEY = 'a key of the tests';

export interface LaunchOptions {
  /** The folder of an earlier start is the same device again. Without one, a new folder goes with `stop`. */
  dataFolder?: string;
  /** Its service takes the place of the local one, and a new device starts signed in to it. */
  account?: TestAccount;
  environment?: Record<string, string>;
}

export interface RunningApplication {
  readonly browser: Browser;
  /** The main window's page. */
  readonly page: Page;
  /** What no page shows: tray, menus, shortcuts, and the windows' own buttons. */
  readonly desktop: RemoteDesktopDriver;
  readonly process: ChildProcess;
  readonly dataFolder: string;
  readLog(): string;
  stop(): Promise<void>;
  /** The main window's page after the application has started itself anew, as it does on signing out. */
  waitForRestart(): Promise<Page>;
}

export function createTemporaryFolder(): string {
  return mkdtempSync(join(tmpdir(), 'velmo-app-'));
}

export function removeFolder(folder: string): void {
  rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
}

export async function findFreePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  await new Promise((resolve) => server.close(resolve));
  return port;
}

async function connect(port: number, application: ChildProcess): Promise<Browser> {
  while (application.exitCode === null && application.signalCode === null) {
    try {
      return await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    } catch {
      await wait(50);
    }
  }
  throw new Error('The application ended before its window opened');
}

/** Waits until the program's first window shows that address. */
export async function attachDriver(
  port: number,
  application: ChildProcess,
  address: string = DesktopConfig.DESKTOP_URI,
): Promise<{ browser: Browser; page: Page }> {
  const browser = await connect(port, application);
  const [context] = browser.contexts();
  if (!context) throw new Error('The browser has no context');
  const page = context.pages()[0] ?? (await context.waitForEvent('page'));
  // The window opens with Chromium, on an empty page.
  await page.waitForURL(({ href }) => href === address, { waitUntil: 'commit' });
  return { browser, page };
}

/** Starts the real application as `npm start` does, headless, and attaches a driver. It ends with this process. */
export async function launchApplication(options: LaunchOptions = {}): Promise<RunningApplication> {
  const { dataFolder = createTemporaryFolder(), account, environment } = options;
  if (account) {
    mkdirSync(dataFolder, { recursive: true });
    if (readdirSync(dataFolder).length === 0) await account.signIn(dataFolder, SECRET_KEY);
  }
  const port = await findFreePort();
  // Tests and benchmarks both run in the project's folder.
  const child = spawn(process.execPath, ['scripts/start.js'], {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: {
      ...process.env,
      VELMO_DATA_DIR: dataFolder,
      VELMO_HEADLESS: '1',
      VELMO_DEVTOOLS_PORT: String(port),
      VELMO_SECRET_KEY: SECRET_KEY,
      VELMO_SERVICE_URL: account?.service.origin ?? '',
      ...environment,
    },
  });
  let log = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream?.setEncoding('utf8').on('data', (text: string) => {
      log += text;
    });
  }
  // The programs that it has started share its output: they have all gone by then.
  const ended = once(child, 'close');
  const stop = async () => {
    child.kill();
    await ended;
    if (!options.dataFolder) removeFolder(dataFolder);
  };

  let attached = await attachDriver(port, child).catch(async (error) => {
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
      attached = await attachDriver(port, child);
      return attached.page;
    },
  };
}
