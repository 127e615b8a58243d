import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright';
import { launchApplication } from '../test/app/launchApplication';
import { TestAccount } from '../test/app/TestAccount';
import type { Bench } from './Bench';

const GOAL = 'at most 350 kB';
/** How long to wait for an idle page to finish loading scripts, in milliseconds. */
const IDLE_WAIT_MS = 2000;

/** Returns the gzipped size in kB of the scripts that the page requested, plus the injected bridge script. */
async function measureScripts(page: Page): Promise<number> {
  await page.waitForTimeout(IDLE_WAIT_MS);
  const urls = await page.evaluate(() => performance.getEntriesByType('resource').map(({ name }) => name));
  const paths = new Set(urls.map((url) => new URL(url).pathname).filter((path) => path.endsWith('.js')));
  if (paths.size === 0) throw new Error('The page did not load any scripts');
  const files = [...[...paths].map((path) => join('dist/pages', path)), 'dist/bridge/bridge.js'];
  return files.reduce((sum, file) => sum + gzipSync(readFileSync(file)).length, 0) / 1000;
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create({ seed: 'demo' });
  const myDayAccount = await TestAccount.create({ seed: 'demo', lastView: 'myday' });
  const screens = [
    // The suggestions are the last part of the screen to load.
    ['My Day', { account: myDayAccount }, (page: Page) => page.getByRole('button', { name: 'Due today' })],
    // The first task's pane is the last part of the screen to load.
    ['tasks', { account }, (page: Page) => page.getByRole('article')],
    ['signing in', {}, (page: Page) => page.getByRole('textbox')],
  ] as const;
  try {
    for (const [name, options, findContent] of screens) {
      const { page, stop } = await launchApplication(options);
      try {
        await findContent(page).first().waitFor();
        bench.report(`first screen, ${name}: scripts, gzipped`, GOAL, await measureScripts(page), 'kB');
      } finally {
        await stop();
      }
    }
  } finally {
    await account.close();
    await myDayAccount.close();
  }
}
