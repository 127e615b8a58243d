/*
 * Drops, downloads and opens files in the running application, and checks that Chromium shows
 * nothing of its own for them. `dropFile` sends the drag events over the DevTools protocol, and
 * `replaceOpener` puts a logging script in place of `xdg-open`, so no file manager starts. The
 * single test goes through these steps on one desktop, and its last line checks that no drop has
 * left another window behind.
 */
import { chmodSync, existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { createTestAccount } from '../app/startApplication';
import { expectWindows, MAIN, startBareDesktop, startOnDesktop } from './startDesktop';
import type { TestDesktop } from './TestDesktop';

/** Drops a file from another program on the page. */
async function dropFile(page: Page, path: string, { x, y }: { x: number; y: number }): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const data = { items: [], files: [path], dragOperationsMask: 1 };
  // A real drag arrives in this order, and the page has to accept it while it hovers for the drop
  // to reach it.
  for (const type of ['dragEnter', 'dragOver', 'drop'] as const) {
    await session.send('Input.dispatchDragEvent', { type, x, y, data });
  }
  await session.detach();
}

/** Replaces the program that opens folders and addresses. Returns a function that reads what it was asked to open. */
function replaceOpener(desktop: TestDesktop): { PATH: string; readOpened: () => string } {
  const folder = join(desktop.home, 'bin');
  const log = join(desktop.home, 'opened');
  mkdirSync(folder);
  // Each call appends its first argument as a line, so the log also shows how often something was
  // opened.
  writeFileSync(join(folder, 'xdg-open'), `#!/bin/sh\necho "$1" >> '${log}'`);
  // The file is written without the right to execute it, and a search through PATH would pass over
  // it.
  chmodSync(join(folder, 'xdg-open'), 0o755);
  return {
    PATH: `${folder}:${process.env.PATH}`,
    // The log doesn't exist before the first call. An empty text lets the caller poll without an
    // error.
    readOpened: () => (existsSync(log) ? readFileSync(log, 'utf8') : ''),
  };
}

test('files are dropped and downloaded without a browser’s window', async () => {
  const desktop = await startBareDesktop();
  const account = await createTestAccount({ seed: 'demo' });
  const { PATH, readOpened } = replaceOpener(desktop);
  const { application, window } = await startOnDesktop(desktop, { account, environment: { PATH } });
  const { page } = application;
  const path = join(desktop.home, 'plan.txt');
  writeFileSync(path, 'Oak');
  const place = { x: 60, y: 500 };

  await page.locator('.FileAttachmentsDropzone').waitFor();
  await dropFile(page, path, place);
  await page.getByRole('button', { name: 'plan.txt', exact: true }).waitFor();
  // Chromium displays its own downloads at the window's left edge for some seconds.
  const edge = { ...window.bounds, width: 30, height: 200 };
  // Read before the download starts, as the picture to compare with afterwards.
  const pixels = await desktop.readPixels(edge);
  await page.getByRole('button', { name: 'Download plan.txt' }).click();
  await page.getByText('Saved in Downloads: plan.txt').waitFor();
  const downloads = join(desktop.home, 'Downloads');
  expect(readFileSync(join(downloads, 'plan.txt'), 'utf8')).toBe('Oak');
  await page.getByRole('button', { name: 'Open folder' }).click();
  await expect.poll(readOpened).toBe(`${downloads}\n`);
  expect((await desktop.readPixels(edge)).equals(pixels)).toBe(true);

  await page.keyboard.press('Alt+4');
  await page.locator('.MyCalendarRoute').waitFor();
  // A browser's default for a file that the page doesn't handle is to open it.
  await dropFile(page, path, place);
  // A page embedded in the window, such as an attached document, doesn't prevent it.
  await page.evaluate(() => {
    // The frame covers the whole window, so the next drop at the same place lands in the frame's
    // document and not in the page around it.
    const frame = Object.assign(document.createElement('iframe'), { srcdoc: 'Letter', sandbox: '' });
    frame.style.cssText = 'position: fixed; inset: 0; width: 100%; height: 100%; z-index: 9999';
    document.body.append(frame);
    return new Promise((resolve) => frame.addEventListener('load', resolve));
  });
  await dropFile(page, path, place);
  await page.keyboard.press('Alt+3');
  await expectWindows(desktop, MAIN);
});
