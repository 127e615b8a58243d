/*
 * Measures two delays on one very full card of a large board: from clicking the card until its
 * checklist shows, and from a key press until the page is laid out again. The card is filled
 * through the account's device before the application starts. One page then serves both
 * measurements, so their order matters: the pane opened last stays on screen for loading the
 * comments and typing. Probe functions run inside the page and leave their figures on its window,
 * where the benchmark collects them.
 */
import { randomUUID } from 'node:crypto';
import { range, withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';
import { launchApplication } from '../test/app/launchApplication';
import { type Bench, median } from './Bench';
import { type BoardWindow, probeResponse } from './boardProbes';
import { createLargeBoard, type LargeBoard } from './createLargeBoard';

const NAME = 'Card with 200 checklist items and 500 updates';
const ITEM_COUNT = 200;
const COMMENT_COUNT = 500;
const RUNS = 5;
/** How long to let the page settle after a step, in milliseconds. */
const SETTLE_MS = 700;
const TIMEOUT_MS = 120_000;

type ProbedWindow = Window & { keyTimes?: number[] };

/** Records the milliseconds of work that each key causes, from the event until the page is laid out again. */
function probeKeys(): void {
  const times: number[] = [];
  (window as ProbedWindow).keyTimes = times;
  let start = 0;
  const startClock = () => {
    start = performance.now();
  };
  // Capturing on the window starts the clock before handlers further down the tree do their work.
  addEventListener('keydown', startClock, true);
  // React has rendered by the time the event reaches the window.
  addEventListener('input', () => {
    // Reading a rectangle forces the pending layout to happen now, so that its cost falls within
    // the measured time.
    document.body.getBoundingClientRect();
    times.push(performance.now() - start);
  });
}

async function fillCard({ account: { device } }: LargeBoard, cardId: string): Promise<void> {
  const checklistId = randomUUID();
  await device.push({ cardChecklist: [{ id: checklistId, cardId, name: 'Steps', position: '8000' }] });
  // Positions are hexadecimal strings 16 apart: item 0 gets 1000, item 1 gets 1010 and item 199
  // gets 1c70. Their equal length makes them sort correctly as text too.
  const checklistItem = range(ITEM_COUNT).map((i) => ({
    id: randomUUID(),
    checklistId,
    name: `Step ${i + 1}`,
    position: (0x1000 + i * 16).toString(16),
  }));
  await device.push({ checklistItem });
  for (const i of range(COMMENT_COUNT)) {
    await device.post(`/me/updates/card/${cardId}/comment`, {
      content: [{ type: 'text', text: `Comment ${i + 1}` }],
    });
  }
}

async function openPane(page: Page, cardId: string): Promise<number> {
  await page.evaluate(probeResponse, { event: 'click', present: '.CardEditPane .CheckListItem' } as const);
  // The card is the second of the first section, so its name ends in 1.2.
  await page
    .locator(`#card-${cardId}`)
    .getByText(/ 1\.2$/)
    .click();
  const time = await withTimeout(() => page.evaluate(() => (window as BoardWindow).responseTime), TIMEOUT_MS);
  await page.waitForTimeout(SETTLE_MS);
  return time ?? Number.NaN;
}

async function loadAllComments(page: Page): Promise<void> {
  await page.getByRole('button', { name: 'Chat & Activity', exact: true }).last().click();
  // Runs in the page every 100 ms until the list has 500 children. A list that is not there yet
  // counts as empty.
  const scrollToOldest = (count: number) => {
    const list = document.querySelector('.ActivityDrawer__list');
    list?.parentElement?.scrollIntoView({ block: 'start' });
    return (list?.children.length ?? 0) >= count;
  };
  await page.waitForFunction(scrollToOldest, COMMENT_COUNT, { polling: 100, timeout: TIMEOUT_MS });
}

export default async function (bench: Bench): Promise<void> {
  const board = await createLargeBoard();
  // createLargeBoard gives a checklist to cards 0, 3, 6 and so on, so card 1 has none besides the
  // one from fillCard.
  const cardId = board.cardIds[0]?.[1] ?? '';
  await fillCard(board, cardId);
  const { page, stop } = await launchApplication({ account: board.account });
  try {
    await page.setViewportSize({ width: 1280, height: 800 });
    await page.getByRole('link', { name: board.name }).click({ timeout: TIMEOUT_MS });
    // The first opening loads the pane's code.
    await openPane(page, cardId);
    const opens: number[] = [];
    while (opens.length < RUNS) {
      await page.keyboard.press('Escape');
      await page.waitForTimeout(SETTLE_MS);
      opens.push(await openPane(page, cardId));
    }
    bench.report(`${NAME}: click until the pane is painted`, 'within 100 ms', median(opens), 'ms');

    await loadAllComments(page);
    await page.evaluate(probeKeys);
    for (const name of ['Title', 'Note']) {
      await page.getByRole('dialog').getByRole('textbox', { name, exact: true }).click();
      await page.waitForTimeout(SETTLE_MS);
      await page.keyboard.type(' and a second firing', { delay: 60 });
      // Emptying the array in place keeps it connected to the listener and stops the title's times
      // from counting for the note.
      const times = await page.evaluate(() => (window as ProbedWindow).keyTimes?.splice(0) ?? []);
      bench.report(`${NAME}: a key in the ${name.toLowerCase()}`, 'within 16 ms', median(times), 'ms');
    }
  } finally {
    await stop();
    await board.account.close();
  }
}
