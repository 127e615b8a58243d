import { type ChildProcess, spawn } from 'node:child_process';
import { once } from 'node:events';
import { mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { type Browser, chromium, type Page } from 'playwright';
import { onTestFailed, onTestFinished } from 'vitest';

const root = join(import.meta.dirname, '../..');

async function findFreePort(): Promise<number> {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address() as { port: number };
  server.close();
  return port;
}

async function findMainPage(browser: Browser): Promise<Page> {
  const [context] = browser.contexts();
  if (!context) throw new Error('The browser has no context');
  return context.pages()[0] ?? (await context.waitForEvent('page'));
}

async function connect(port: number, application: ChildProcess): Promise<Browser> {
  for (;;) {
    if (application.exitCode !== null) throw new Error('The application ended before its window opened');
    try {
      return await chromium.connectOverCDP(`http://127.0.0.1:${port}`);
    } catch {
      await new Promise((resolve) => setTimeout(resolve, 50));
    }
  }
}

export interface RunningApplication {
  browser: Browser;
  /** The main window's page. */
  page: Page;
  process: ChildProcess;
  dataFolder: string;
  readLog(): string;
  stop(): Promise<void>;
  /** The main window's page after the application has started itself anew, as it does on signing out. */
  waitForRestart(): Promise<Page>;
}

interface StartOptions {
  /** A folder of an earlier start: the same device again. */
  dataFolder?: string;
  environment?: Record<string, string>;
}

export function createDataFolder(): string {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-app-'));
  onTestFinished(() => rmSync(folder, { recursive: true, force: true, maxRetries: 5 }));
  return folder;
}

/** Starts the real application; a failed test leaves screenshots and the log in `.test-output`. */
export async function startApplication(options: StartOptions = {}): Promise<RunningApplication> {
  const { dataFolder = createDataFolder(), environment } = options;
  const port = await findFreePort();
  const child = spawn(process.execPath, [join(root, 'scripts/start.js')], {
    stdio: ['ignore', 'pipe', 'pipe', 'ipc'],
    env: {
      ...process.env,
      VELMO_DATA_DIR: dataFolder,
      VELMO_HEADLESS: '1',
      VELMO_DEVTOOLS_PORT: String(port),
      VELMO_SECRET_KEY: 'a key of the tests',
      ...environment,
    },
  });
  let log = '';
  for (const stream of [child.stdout, child.stderr]) {
    stream?.setEncoding('utf8').on('data', (text: string) => {
      log += text;
    });
  }
  const ended = once(child, 'exit');
  const stop = async () => {
    child.kill();
    await ended;
  };
  onTestFinished(stop);

  let browser: Browser | undefined;
  onTestFailed(async ({ task }) => {
    const folder = join(root, '.test-output', task.name.replace(/\W+/g, '-'));
    mkdirSync(folder, { recursive: true });
    writeFileSync(join(folder, `${port}.log`), log);
    const pages = browser?.contexts().flatMap((context) => context.pages()) ?? [];
    await Promise.allSettled(
      pages.map((page, index) => page.screenshot({ path: join(folder, `${port}-${index}.png`) })),
    );
  });

  try {
    const first = await connect(port, child);
    browser = first;
    const page = await findMainPage(first);
    const waitForRestart = async () => {
      if (first.isConnected())
        await new Promise<void>((resolve) => first.once('disconnected', () => resolve()));
      browser = await connect(port, child);
      return findMainPage(browser);
    };
    return { browser, page, process: child, dataFolder, readLog: () => log, stop, waitForRestart };
  } catch (error) {
    throw new Error(`The application did not start:\n${log}`, { cause: error });
  }
}
