/*
 * Starts the application once and runs scripts inside its page to find out what the bridge allows
 * there. A stored value has to come back, and a reset of the experiments has to be announced. A
 * write to a private key, a look for the bridge in a new frame and a request for a path outside
 * the page's files have to fail.
 */
import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { GOOGLE_CONNECT_SCOPES_ESS_KEY } from '../../src/main/storage/storeKeys';
import { startApplication } from './startApplication';

type BridgeWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

test('the page can use the bridge, but cannot expose it to frames or reach private keys and files', async () => {
  const { page } = await startApplication();
  await page.getByRole('textbox').waitFor();
  expect(await page.title()).toMatch(/Velmo/);

  const read = await page.evaluate(() => {
    const { storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    storage.setItem('a.b', 'written');
    return storage.getItem('a.b');
  });
  expect(read).toBe('written');

  // `reset` doesn't notify its own page directly, so this waits for the main process's broadcast.
  await page.evaluate(async () => {
    const { abService } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    // Subscribes before the reset, since a broadcast sent in between would be missed and the
    // promise would never resolve.
    await new Promise<void>((resolve) => {
      abService.onExperimentsUpdate(resolve);
      abService.reset();
    });
  });

  // A page can't write the keys that are private to the main process, and `length` doesn't count them.
  const hidden = await page.evaluate((key) => {
    const { storage } = (window as unknown as BridgeWindow).VelmoDesktopBridge;
    // Copies the number before the write. The difference returned below is 0 if the key was
    // refused and would be 1 if it had been added and counted.
    const { length } = storage;
    storage.setItem(key, 'written');
    return [storage.getItem(key), storage.length - length];
  }, GOOGLE_CONNECT_SCOPES_ESS_KEY);
  expect(hidden).toEqual([null, 0]);

  const [frameHasBridge, traversalResponse] = await page.evaluate(async () => {
    const frame = document.createElement('iframe');
    frame.srcdoc = '<p>Another document</p>';
    document.body.append(frame);
    // Until it has loaded, the frame may still hold its initial empty document instead of the one
    // from `srcdoc`.
    await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
    // The slash is encoded as well, so the URL parser doesn't see a `..` segment and sends the
    // path unchanged. A plain `/../node/main.js` would be shortened to `/node/main.js` before the
    // request.
    const response = await fetch('/%2e%2e%2fnode/main.js');
    return [
      'VelmoDesktopBridge' in (frame.contentWindow as object),
      [response.status, await response.text()] as const,
    ] as const;
  });
  expect(frameHasBridge).toBe(false);
  expect(traversalResponse).toEqual([400, 'Bad request']);
});
