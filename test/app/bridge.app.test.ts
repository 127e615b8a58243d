import { expect, test } from 'vitest';
import type { VelmoDesktopBridge } from '../../src/bridge/createVelmoDesktopBridge';
import { GOOGLE_CONNECT_SCOPES_ESS_KEY } from '../../src/main/storage/storeKeys';
import { startApplication } from './startApplication';

type OwnWindow = Window & { VelmoDesktopBridge: VelmoDesktopBridge };

test('the window opens, and its page alone talks to the main process', async () => {
  const { page } = await startApplication();
  await page.getByRole('textbox').waitFor();
  expect(await page.title()).toMatch(/Velmo/);

  const read = await page.evaluate(() => {
    const { storage } = (window as unknown as OwnWindow).VelmoDesktopBridge;
    storage.setItem('a.b', 'written');
    return storage.getItem('a.b');
  });
  expect(read).toBe('written');

  // A reset tells its page nothing by itself: only the main process's broadcast does.
  await page.evaluate(async () => {
    const { abService } = (window as unknown as OwnWindow).VelmoDesktopBridge;
    await new Promise<void>((resolve) => {
      abService.onExperimentsUpdate(resolve);
      abService.reset();
    });
  });

  // What the main process keeps for itself, a page can neither write nor count.
  const hidden = await page.evaluate((key) => {
    const { storage } = (window as unknown as OwnWindow).VelmoDesktopBridge;
    const { length } = storage;
    storage.setItem(key, 'written');
    return [storage.getItem(key), storage.length - length];
  }, GOOGLE_CONNECT_SCOPES_ESS_KEY);
  expect(hidden).toEqual([null, 0]);

  const [foreign, outside] = await page.evaluate(async () => {
    const frame = document.createElement('iframe');
    frame.srcdoc = '<p>Another document</p>';
    document.body.append(frame);
    await new Promise((resolve) => frame.addEventListener('load', resolve, { once: true }));
    const answer = await fetch('/%2e%2e%2fnode/main.js');
    return [
      'VelmoDesktopBridge' in (frame.contentWindow as object),
      [answer.status, await answer.text()] as const,
    ] as const;
  });
  expect(foreign).toBe(false);
  expect(outside).toEqual([400, 'Bad request']);
});
