/*
 * Checks whether a page holds on to memory when people keep using it. Three kinds of round
 * (changing screens, opening cards, editing a task) go through `measureGrowth`, which compares the
 * heap after a few warm-up rounds with the heap after ten more on the same page. A round has to
 * end in a state from which it can start again, because it is repeated without a reload.
 */
import { range } from 'es-toolkit';
import type { Page } from 'playwright';
import { TestAccount } from '../test/app/TestAccount';
import type { Bench } from './Bench';
import { createMeasuring } from './createMeasuring';
import { readHeap, SETTLE_MS } from './pageFigures';
import { followLink, SCREEN_STEPS } from './screenSteps';

const ROUNDS = 10;
/** Functions that have run often are compiled again for speed, so one round doesn't load all of the code. */
const WARM_UPS = 3;
const CARDS_PER_ROUND = 20;
const EDITS_PER_ROUND = 10;

async function changeScreens(page: Page): Promise<void> {
  for (const step of SCREEN_STEPS) await step(page);
}

async function openCards(page: Page): Promise<void> {
  // The link's step waits for a first card title, so the titles can be counted right after it.
  await followLink('Spring collection', '.CardTileTitle')(page);
  const titles = page.locator('.Section .CardTileTitle');
  const count = await titles.count();
  for (const index of range(CARDS_PER_ROUND)) {
    // The remainder starts again at the first card if the board has fewer than 20: with 8 cards,
    // index 8 opens card 0.
    await titles.nth(index % count).click();
    await page.locator('.CardEditPane textarea').first().waitFor();
    await page.keyboard.press('Escape');
    // A pane that is still closing could otherwise satisfy the next wait for its text field.
    await page.locator('.CardEditPane').waitFor({ state: 'detached' });
  }
}

async function editTask(page: Page): Promise<void> {
  await followLink('Household', '.TaskItem__title')(page);
  await page.locator('.TaskItem__title', { hasText: 'Measure the landing' }).click();
  const title = page.locator('.TaskEditPane textarea').first();
  for (const index of range(EDITS_PER_ROUND)) {
    // The new title keeps the words that the click above looks for, so the next round finds the
    // same task.
    const text = `Measure the landing, take ${index + 1}`;
    await title.fill(text);
    await title.blur();
    await page.locator('.TaskItem__title', { hasText: text }).waitFor();
  }
}

/** Reports by how much several rounds enlarge what the page keeps in memory. */
async function measureGrowth(
  bench: Bench,
  name: string,
  page: Page,
  runRound: (page: Page) => Promise<void>,
): Promise<void> {
  const readHeapAfter = async (rounds: number) => {
    for (const _ of range(rounds)) await runRound(page);
    // Gives work that outlasts the last step 2 seconds to finish before the heap is read.
    await page.waitForTimeout(4 * SETTLE_MS);
    return readHeap(page);
  };
  const before = await readHeapAfter(WARM_UPS);
  // The second call continues on the page that has already been warmed up. A heap that goes from
  // 50 MB to 55 MB gives 1.1 - 1, reported as 10 %.
  const growth = (await readHeapAfter(ROUNDS)) / before - 1;
  bench.report(`${name}: growth of the page's heap`, 'within 20 %', 100 * growth, '%');
}

export default async function (bench: Bench): Promise<void> {
  const account = await TestAccount.create({ seed: 'demo' });
  const inNewApplication = createMeasuring({ account });
  try {
    // The names count the ten measured rounds, such as 10 * 20 = 200 cards, and leave out the
    // warm-ups.
    for (const [name, runRound] of [
      [`${ROUNDS * SCREEN_STEPS.length} changes of screen`, changeScreens],
      [`${ROUNDS * CARDS_PER_ROUND} cards opened and closed`, openCards],
      [`${ROUNDS * EDITS_PER_ROUND} edits of a task`, editTask],
    ] as const) {
      await inNewApplication((page) => measureGrowth(bench, name, page, runRound));
    }
  } finally {
    await account.close();
  }
}
