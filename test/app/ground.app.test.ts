/*
 * Checks from inside the page what the bridge gives it and what stays out of reach. One launch
 * serves three probes in turn: a storage round trip, a mute state that changes after a request,
 * and a search for the bridge and for a program file from places that should have neither.
 */
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { startApplication } from './startApplication';

type OwnWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge; muteChanges: number };

test('the window opens, and its page alone talks to the main process', async () => {
  const { page } = await startApplication();
  await page.waitForSelector('#root > *');
  expect(await page.title()).toMatch(/Velmo/);

  const read = await page.evaluate(() => {
    const { storage } = (window as unknown as OwnWindow).VelmoDesktopBridge;
    storage.setItem('a.b', 'written');
    return storage.getItem('a.b');
  });
  expect(read).toBe('written');

  // The main process tells every window of the new state, the asking one included.
  const heard = await page.evaluate(async () => {
    const { notificationManager } = (window as unknown as OwnWindow).VelmoDesktopBridge;
    const before = notificationManager.isMuted();
    notificationManager.mute();
    // The state is read right after the request, with no waiting in between, so the change must be
    // visible to the page by the time `mute` returns.
    return [before, notificationManager.isMuted()];
  });
  expect(heard).toEqual([false, true]);

  const [foreign, outside] = await page.evaluate(async () => {
    const frame = document.createElement('iframe');
    frame.srcdoc = '<p>Another document</p>';
    document.body.append(frame);
    await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
    // The encoded slash keeps `%2e%2e%2fnode` a single path segment, so the URL parser doesn't
    // resolve it as `../` and the server receives the path as written.
    const answer = await fetch('/%2e%2e%2fnode/main.js');
    return [
      'VelmoDesktopBridge' in (frame.contentWindow as object),
      [answer.status, await answer.text()] as const,
    ] as const;
  });
  expect(foreign).toBe(false);
  expect(outside).toEqual([400, 'Bad request']);
});
