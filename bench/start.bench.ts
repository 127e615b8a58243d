import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { findChromium } from '../scripts/prepare.js';
import {
  attachDriver,
  createTemporaryFolder,
  findFreePort,
  removeFolder,
} from '../test/app/launchApplication';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';

const RUNS = 7;
/** Milliseconds to wait before attaching Playwright, which would slow down the start being measured. */
const ATTACH_DELAY_MS = 1500;
const EMPTY_PAGE_URL = 'data:text/html,Velmo';
const SECRET_KEY = 'benchmark secret key';

interface Launch {
  program: string;
  args: string[];
  environment?: Record<string, string>;
  /** The URL of the page to wait for. Defaults to Velmo's main window. */
  url?: string;
}

/** Runs in the page and returns the time of its first paint, in epoch milliseconds. */
function waitForFirstPaint(): Promise<number> {
  return new Promise((resolve) => {
    const observer = new PerformanceObserver((list) => {
      const [paint] = list.getEntriesByName('first-paint');
      if (paint) resolve(performance.timeOrigin + paint.startTime);
    });
    observer.observe({ type: 'paint', buffered: true });
  });
}

async function timeFirstPaint(createLaunch: (port: number) => Launch): Promise<number> {
  const port = await findFreePort();
  const { program, args, environment, url } = createLaunch(port);
  const start = Date.now();
  const child = spawn(program, args, { stdio: 'ignore', env: { ...process.env, ...environment } });
  const exited = once(child, 'exit');
  try {
    await wait(ATTACH_DELAY_MS);
    const { page } = await attachDriver(port, child, url);
    return (await page.evaluate(waitForFirstPaint)) - start;
  } finally {
    child.kill();
    await exited;
  }
}

export default async function (bench: Bench): Promise<void> {
  const folder = createTemporaryFolder();
  const account = await TestAccount.create({ seed: 'demo' });
  await account.signIn(join(folder, 'main'), SECRET_KEY);

  const chromium = (port: number): Launch => ({
    program: findChromium(),
    args: [
      '--headless',
      '--no-first-run',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      `--user-data-dir=${join(folder, 'chromium')}`,
      `--remote-debugging-port=${port}`,
      EMPTY_PAGE_URL,
    ],
    url: EMPTY_PAGE_URL,
  });
  const velmo =
    (script: string, name: string, serviceOrigin: string) =>
    (port: number): Launch => ({
      program: process.execPath,
      args: [script],
      environment: {
        CHROMIUM_PATH: findChromium(),
        VELMO_DATA_DIR: join(folder, name),
        VELMO_DEVTOOLS_PORT: String(port),
        VELMO_HEADLESS: '1',
        VELMO_SECRET_KEY: SECRET_KEY,
        VELMO_SERVICE_URL: serviceOrigin,
      },
    });
  const launches = [
    chromium,
    velmo('dist/node/main.js', 'main', account.service.origin),
    velmo('scripts/start.js', 'whole', ''),
  ];

  const times = launches.map((): number[] => []);
  try {
    // Alternate between the launches, so that machine load affects them equally. The first round only creates
    // the browser profiles.
    for (let run = -1; run < RUNS; run++) {
      for (const [index, launch] of launches.entries()) {
        const time = await timeFirstPaint(launch);
        if (run >= 0) times[index]?.push(time);
      }
    }
  } finally {
    await account.close();
    removeFolder(folder);
  }
  const [empty = NaN, main = NaN, whole = NaN] = times.map(median);
  bench.report('start: first paint of an empty Chromium window', '', empty, 'ms');
  bench.report('start: first paint of the signed-in application', '', main, 'ms');
  bench.report('start: the application relative to the empty window', 'at most 1.5', main / empty, 'times');
  bench.report(
    'start: a repeated `npm start` minus the empty window',
    'at most 1,000 ms',
    whole - empty,
    'ms',
  );
}
