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
/** Milliseconds before a driver attaches: it would slow down the start that it looks at. */
const UNWATCHED_TIME = 1500;
const EMPTY_ADDRESS = 'data:text/html,Velmo';
const SECRET_KEY = 'a key of the benchmark';

interface Launch {
  program: string;
  parameters: string[];
  environment?: Record<string, string>;
  /** Of its page, when it is not Velmo's. */
  address?: string;
}

/** In epoch milliseconds. */
function waitForFirstPaint(): Promise<number> {
  return new Promise((resolve) => {
    const observer = new PerformanceObserver((list) => {
      const [paint] = list.getEntriesByName('first-paint');
      if (paint) resolve(performance.timeOrigin + paint.startTime);
    });
    observer.observe({ type: 'paint', buffered: true });
  });
}

async function timeFirstPaint(describe: (port: number) => Launch): Promise<number> {
  const port = await findFreePort();
  const { program, parameters, environment, address } = describe(port);
  const start = Date.now();
  const child = spawn(program, parameters, { stdio: 'ignore', env: { ...process.env, ...environment } });
  const ended = once(child, 'exit');
  try {
    await wait(UNWATCHED_TIME);
    const { page } = await attachDriver(port, child, address);
    return (await page.evaluate(waitForFirstPaint)) - start;
  } finally {
    child.kill();
    await ended;
  }
}

export default async function (bench: Bench): Promise<void> {
  const folder = createTemporaryFolder();
  const account = await TestAccount.create({ seed: 'demo' });
  await account.signIn(join(folder, 'main'), SECRET_KEY);

  const chromium = (port: number): Launch => ({
    program: findChromium(),
    parameters: [
      '--headless',
      '--no-first-run',
      ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
      `--user-data-dir=${join(folder, 'chromium')}`,
      `--remote-debugging-port=${port}`,
      EMPTY_ADDRESS,
    ],
    address: EMPTY_ADDRESS,
  });
  const velmo =
    (script: string, name: string, serviceOrigin: string) =>
    (port: number): Launch => ({
      program: process.execPath,
      parameters: [script],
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
    // In turns, so that a busy moment hits all alike. The first round makes the profiles.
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
  bench.report('start: an empty Chromium window, to its first paint', '', empty, 'ms');
  bench.report('start: the main process, signed in, to the first paint', '', main, 'ms');
  bench.report('start: the same against the empty window', 'at most 1.5', main / empty, 'times');
  bench.report(
    'start: all of a second `npm start`, beyond the empty window',
    'at most 1,000 ms',
    whole - empty,
    'ms',
  );
}
