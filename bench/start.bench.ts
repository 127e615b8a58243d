import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { cpSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import type { Page } from 'playwright';
import { findChromium } from '../scripts/findChromium.js';
import { attachDriver, createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { TestAccount } from '../test/app/TestAccount';
import { type Bench, median } from './Bench';
import { pushTasks } from './pushTasks';
import { type ProbedWindow, probeStart } from './taskViewProbes';

const RUNS = 7;
/** Milliseconds to wait before attaching Playwright, which would slow down the start being measured. */
const ATTACH_DELAY_MS = 2500;
const EMPTY_PAGE_URL = 'data:text/html,Velmo';
const SECRET_KEY = 'benchmark secret key';
const LARGE_TASK_COUNT = 20_000;
const MY_DAY_TASK_COUNT = 10_000;
/** Inside the project, so that the copy finds the packages that aren't bundled. */
const PROBED_BUILD = '.build/bench/probed';

interface Launch {
  program: string;
  args: string[];
  /** The folder of Chromium's profile. */
  profileFolder: string;
  environment?: Record<string, string>;
  /** The URL of the page to wait for. Defaults to Velmo's main window. */
  url?: string;
  /** Returns the epoch time in milliseconds at which the start ended. Defaults to the first paint. */
  readEnd?: (page: Page) => Promise<number>;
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

const readFirstPaint = (page: Page) => page.evaluate(waitForFirstPaint);

async function readFirstRow(page: Page): Promise<number> {
  await page.locator('.TaskItem, .MyDayEntry').first().waitFor({ timeout: 120_000 });
  return page.evaluate(async () => {
    const times = await (window as ProbedWindow).startTimes;
    return performance.timeOrigin + (times?.firstRow ?? NaN);
  });
}

/** Copies the build and puts the probe into its page, because Playwright attaches too late to add it. */
function createProbedBuild(): void {
  cpSync('dist', PROBED_BUILD, { recursive: true });
  const path = join(PROBED_BUILD, 'pages/renderer/index.html');
  writeFileSync(
    path,
    readFileSync(path, 'utf8').replace('<body>', () => `<body><script>(${probeStart})()</script>`),
  );
}

/** `pageTimes` collects the times from the page's own start, which leave out the browser's. */
function readFirstRowInto(pageTimes: number[]) {
  return async (page: Page) => {
    const time = await readFirstRow(page);
    pageTimes.push(time - (await page.evaluate(() => performance.timeOrigin)));
    return time;
  };
}

async function timeStart(launch: Launch): Promise<number> {
  const { program, args, environment, profileFolder, url, readEnd = readFirstPaint } = launch;
  const start = Date.now();
  const child = spawn(program, args, { stdio: 'ignore', env: { ...process.env, ...environment } });
  const exited = once(child, 'exit');
  try {
    await wait(ATTACH_DELAY_MS);
    const { page } = await attachDriver(profileFolder, child, url);
    return (await readEnd(page)) - start;
  } finally {
    child.kill();
    await exited;
  }
}

export default async function (bench: Bench): Promise<void> {
  const folder = createTemporaryFolder();
  const account = await TestAccount.create({ seed: 'demo' });
  await account.signIn(join(folder, 'main'), SECRET_KEY);
  const largeAccount = await TestAccount.create();
  await pushTasks(largeAccount.device, LARGE_TASK_COUNT);
  await largeAccount.signIn(join(folder, 'large'), SECRET_KEY);
  const myDayAccount = await TestAccount.create({ seed: 'demo', lastView: 'myday' });
  await pushTasks(myDayAccount.device, MY_DAY_TASK_COUNT);
  await myDayAccount.signIn(join(folder, 'myDay'), SECRET_KEY);
  const myDayTimes: number[] = [];
  createProbedBuild();

  const chromium: Launch = {
    profileFolder: join(folder, 'chromium'),
    program: findChromium(),
    args: [
      '--headless',
      '--no-first-run',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      `--user-data-dir=${join(folder, 'chromium')}`,
      '--remote-debugging-port=0',
      EMPTY_PAGE_URL,
    ],
    url: EMPTY_PAGE_URL,
  };
  const velmo = (script: string, name: string, serviceOrigin: string, readEnd = readFirstPaint): Launch => ({
    program: process.execPath,
    args: [script],
    profileFolder: join(folder, name, 'browser'),
    readEnd,
    environment: {
      CHROMIUM_PATH: findChromium(),
      VELMO_DATA_DIR: join(folder, name),
      VELMO_DEVTOOLS_PORT: '0',
      VELMO_HEADLESS: '1',
      VELMO_SECRET_KEY: SECRET_KEY,
      VELMO_SERVICE_URL: serviceOrigin,
    },
  });
  const launches = [
    chromium,
    velmo('dist/node/main.js', 'main', account.service.origin),
    velmo('scripts/start.js', 'whole', ''),
    velmo(join(PROBED_BUILD, 'node/main.js'), 'large', largeAccount.service.origin, readFirstRow),
    velmo(
      join(PROBED_BUILD, 'node/main.js'),
      'myDay',
      myDayAccount.service.origin,
      readFirstRowInto(myDayTimes),
    ),
  ];

  const times = launches.map((): number[] => []);
  try {
    // Alternate between the launches, so that machine load affects them equally. The first round only creates
    // the browser profiles and downloads the records.
    for (let run = -1; run < RUNS; run++) {
      for (const [index, launch] of launches.entries()) {
        const time = await timeStart(launch);
        if (run >= 0) times[index]?.push(time);
      }
    }
  } finally {
    await account.close();
    await largeAccount.close();
    await myDayAccount.close();
    removeFolder(folder);
  }
  const [empty = NaN, main = NaN, whole = NaN, large = NaN] = times.map(median);
  bench.report('start: first paint of an empty Chromium window', '', empty, 'ms');
  bench.report('start: first paint of the signed-in application', '', main, 'ms');
  bench.report('start: the application relative to the empty window', 'at most 1.5', main / empty, 'times');
  bench.report(
    'start: a repeated `npm start` minus the empty window',
    'at most 1,000 ms',
    whole - empty,
    'ms',
  );
  bench.report(
    'start: the first rows of 20,000 tasks minus the empty window',
    'at most 800 ms',
    large - empty,
    'ms',
  );
  bench.report(
    'start: the first rows of My Day after the start of the page, 10,000 tasks',
    'at most 500 ms',
    median(myDayTimes.slice(1)),
    'ms',
  );
}
