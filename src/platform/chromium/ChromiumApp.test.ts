/*
 * Checks what happens between a request to quit and the exit. The first test drives `ChromiumApp`
 * with stub options and holds it in the middle of quitting to see which exit code it ends with.
 * The other two use a whole test shell and check that messages sent during `pagehide` still reach
 * their handlers.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { DesktopRecorder } from '../recorder/DesktopRecorder';
import { ChromiumApp, RELAUNCH_EXIT_CODE } from './ChromiumApp';
import { InstanceLock } from './InstanceLock';
import { createTestShell } from './testShell';

test.each([
  ['restarts if it has been launched again meanwhile', true, RELAUNCH_EXIT_CODE],
  ['otherwise stays closed', false, 0],
])('an application that is quitting %s', async (_, isLaunchedAgain, expectedCode) => {
  const dataFolder = mkdtempSync(join(tmpdir(), 'velmo-app-'));
  onTestFinished(() => rmSync(dataFolder, { recursive: true }));
  let finishSaving = () => {};
  const saving = new Promise<void>((resolve) => {
    finishSaving = resolve;
  });
  const exit = vi.fn();
  const app = new ChromiumApp({
    dataFolder,
    platform: 'win32',
    recorder: new DesktopRecorder(),
    features: { getLoginItem: () => ({ openAtLogin: false }), setLoginItem() {} },
    isHeadless: true,
    beforeLaunch: undefined,
    start() {},
    dispatchPageHide: () => saving,
    end: async () => {},
    exit,
  });
  await app.whenReady();
  app.quit();
  // `quit()` is now waiting for `saving`, so the lock is still held and the second instance gets
  // `false`. Its attempt reaches the quitting instance, which changes the exit code from 0 to 75.
  if (isLaunchedAgain) expect(await new InstanceLock(dataFolder, () => {}).take(['velmo'])).toBe(false);
  finishSaving();
  await expect.poll(() => exit.mock.calls).toEqual([[expectedCode]]);
});

test('quitting waits for what a page still has to write', async () => {
  const { shell, open, end } = createTestShell();
  await open(`<script>
    const write = () => new Promise((resolve) => setTimeout(resolve, 500)).then(() => channel.send('saved'));
    addEventListener('pagehide', (event) => event.waitUntil(write()));
  </script>`);
  const onSaved = vi.fn();
  shell.messages.onSend('saved', onSaved);
  await end();
  expect(onSaved).toHaveBeenCalled();
});

test('quitting lets a busy page save what it still holds', async () => {
  const { shell, open, evaluate, end } = createTestShell();
  const page = await open(`<script>addEventListener('pagehide', () => channel.send('saved'))</script>`);
  const onSaved = vi.fn();
  shell.messages.onSend('saved', onSaved);
  // The timer lets the evaluation finish before the loop starts. The loop then blocks the page's
  // thread for 2.5 seconds, and the `pagehide` listener can't run until it ends.
  await evaluate(page, 'void setTimeout(() => { for (const end = Date.now() + 2500; Date.now() < end; ); })');
  await end();
  expect(onSaved).toHaveBeenCalledOnce();
});
