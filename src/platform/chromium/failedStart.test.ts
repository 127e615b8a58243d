/*
 * Checks when a page that is still opening counts as crashed. The earlier tests break the start,
 * through a failing bridge, a missing script, a lost message or response, or a killed network
 * process, and expect "crashed"; those that then load the page again expect it to open. The last
 * two only delay the start beyond the timeout and expect no crash. Each test has its own shell,
 * which is ended when the test finishes.
 */
import { execFileSync } from 'node:child_process';
import { setTimeout as wait } from 'node:timers/promises';
import { expect, onTestFinished, test } from 'vitest';
import type { ShellWindow } from '../DesktopShell';
import { createTestShell } from './testShell';

test.each([
  ['its bridge cannot be created', 'throw new Error("No response")', ''],
  ['one of its scripts is missing', '', '<script type="module" src="/missing.js"></script>'],
])('a page emits "crashed" once if %s', async (_, bridge, html) => {
  const { shell, pages, end } = createTestShell({ bridge });
  onTestFinished(end);
  // This script is missing in both cases, so each page has two reasons to fail, yet "crashed" must
  // be counted once.
  pages.set('/page.html', `${html}<script src="/also-missing.js"></script>`);
  const window = await shell.createWindow({
    url: 'https://localhost/page.html',
    title: 'Test',
    width: 800,
    height: 600,
  });
  let crashes = 0;
  window.on('crashed', () => {
    crashes++;
  });
  await new Promise<void>((resolve) => window.on('ready-to-show', resolve));
  await expect.poll(() => crashes).toBe(1);
  expect(window.isPageCrashed).toBe(true);
});

/** Long enough for Chromium to start a page's process. */
const START_TIMEOUT = 5000;
const WINDOW = { url: 'https://localhost/page.html', title: 'Test', width: 800, height: 600 };

const next = (window: ShellWindow, event: 'crashed' | 'ready-to-show') =>
  new Promise<void>((resolve) => window.on(event, resolve));

test.each([
  ['the message of its first read is lost', '/.read/lost'],
  ['the response to a blocking request is lost', '/never'],
])('a page emits "crashed" if %s, and can be loaded again', async (_, path) => {
  // The bridge reads this on each load. While it is true, the blocking request goes to the lost
  // path and "opened" is not sent; once it is false, the same bridge gets through.
  let isLost = true;
  const bridge = `
    const request = new XMLHttpRequest();
    request.open('GET', channel.read('isLost') ? '${path}' : '/page.html', false);
    request.send();
    channel.send('opened');`;
  const { shell, waitForPage, end } = createTestShell({ bridge, pageStartTimeout: START_TIMEOUT });
  onTestFinished(end);
  shell.messages.onRead('isLost', () => isLost);
  const page = { status: 200, headers: { 'content-type': 'text/html' }, body: '' };
  // A promise that never settles leaves the request to "/never" without a response, and the page
  // blocked in `send`.
  shell.pages.serve(({ url }) => (url.endsWith('/never') ? new Promise(() => {}) : Promise.resolve(page)));
  const window = await shell.createWindow(WINDOW);
  await next(window, 'crashed');
  isLost = false;
  // Starts waiting before the load, so that the page's message cannot arrive unnoticed.
  const opened = waitForPage(window);
  window.load(WINDOW.url);
  await opened;
  // Waits 7500 ms, which is longer than the 5000 ms timeout, so a timer left running by either
  // load would show up as a crash.
  await wait(START_TIMEOUT * 1.5);
  expect(window.isPageCrashed).toBe(false);
});

test.runIf(process.platform === 'linux')(
  'a page emits "crashed" if the network process ends while it opens, and can be loaded again',
  async () => {
    const { shell, dataFolder, waitForPage, end } = createTestShell({ pageStartTimeout: START_TIMEOUT });
    onTestFinished(end);
    let networkProcess: number | undefined;
    shell.pages.serve(async () => {
      // Only the first request stops the process. The second load finds the variable set and is
      // simply served.
      if (networkProcess === undefined) {
        // The data folder limits the match to the Chromium of this test.
        const pattern = `network.mojom.NetworkService.*${dataFolder}`;
        networkProcess = Number(execFileSync('pgrep', ['-f', pattern], { encoding: 'utf8' }).split('\n')[0]);
        // Otherwise the page might have everything it needs from the process before that ends.
        process.kill(networkProcess, 'SIGSTOP');
        setTimeout(process.kill, 1000, networkProcess, 'SIGKILL');
      }
      return { status: 200, headers: { 'content-type': 'text/html' }, body: '' };
    });
    const window = await shell.createWindow(WINDOW);
    await next(window, 'crashed');
    const opened = waitForPage(window);
    window.load(WINDOW.url);
    await opened;
  },
);

test('a page that waits for the application to load is not ended', async () => {
  const bridge = "channel.read('records'); channel.send('opened');";
  const { shell, pages, waitForPage, end } = createTestShell({ bridge, pageStartTimeout: START_TIMEOUT });
  onTestFinished(end);
  shell.messages.onRead('records', () => []);
  pages.set('/page.html', '');
  // Held messages leave the page blocked in its read of "records" until `release` is called.
  const release = shell.messages.hold();
  const window = await shell.createWindow(WINDOW);
  let crashes = 0;
  window.on('crashed', () => {
    crashes++;
  });
  // 12500 ms is more than two whole timeouts.
  await wait(START_TIMEOUT * 2.5);
  const opened = waitForPage(window);
  release();
  await opened;
  expect(crashes).toBe(0);
});

test('a page is not ended because the main process was busy while it opened', async () => {
  const { shell, waitForPage, end } = createTestShell({ pageStartTimeout: START_TIMEOUT });
  onTestFinished(end);
  shell.pages.serve(async () => {
    const end = performance.now() + START_TIMEOUT * 1.5;
    // Spins for 7500 ms instead of awaiting, because only a blocked event loop also keeps the main
    // process from handling messages and timers.
    while (performance.now() < end);
    return { status: 200, headers: { 'content-type': 'text/html' }, body: '' };
  });
  const window = await shell.createWindow(WINDOW);
  let crashes = 0;
  window.on('crashed', () => {
    crashes++;
  });
  await waitForPage(window);
  expect(crashes).toBe(0);
});
