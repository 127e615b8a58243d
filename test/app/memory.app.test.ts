import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { button } from './boardSteps';
import { createTestAccount, startApplication } from './startApplication';

const REPETITIONS = 10;

/** Counts the page's DOM nodes and event listeners, including detached ones that something still references. */
async function createCounter(page: Page) {
  const session = await page.context().newCDPSession(page);
  await session.send('Performance.enable');
  return async () => {
    await session.send('HeapProfiler.collectGarbage');
    const { metrics } = await session.send('Performance.getMetrics');
    const counted = metrics.filter(({ name }) => name === 'Nodes' || name === 'JSEventListeners');
    return counted.reduce((sum, { value }) => sum + value, 0);
  };
}

test('a dialog that is opened again and again leaves no DOM nodes or listeners behind', async () => {
  const { page } = await startApplication({ account: await createTestAccount() });
  await page.getByRole('main').waitFor();
  const dialog = page.getByRole('dialog');
  const count = await createCounter(page);
  for (const [name, open, close] of [
    // Some listeners wait for the next click, others for the next key.
    ['keys', () => page.keyboard.press('Alt+l'), () => page.keyboard.press('Escape')],
    ['clicks', () => button(page, 'Add a new list').click(), () => button(dialog, 'Close').click()],
  ] as const) {
    const measureGrowth = async () => {
      const before = await count();
      for (let i = 0; i < REPETITIONS; i++) {
        await open();
        await dialog.waitFor();
        await close();
        await dialog.waitFor({ state: 'detached' });
      }
      return (await count()) - before;
    };
    // The first dialogs also load what the page then keeps. A leak leaves something behind every time.
    await expect.poll(measureGrowth, { message: name }).toBeLessThan(REPETITIONS);
  }
});
