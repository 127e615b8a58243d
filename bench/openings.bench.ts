/*
 * Times how long a large board and its cards take to appear after a click, both right after a page
 * load and later in the same load. Each turn of the loop leaves the board, reloads the page, and
 * then opens the board, two cards and the board again. The order decides which list a time belongs
 * to: whatever is opened first after the reload counts as the first time. The medians are reported
 * once the account and the folder have been cleaned up.
 */
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { type Bench, median } from './Bench';
import { createLargeBoard, type LargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { measureReadable, measureResponse, SETTLE_MS } from './pageFigures';

const RUNS = 5;
const FIRST_SYNC_TIMEOUT_MS = 120_000;

const getTile = (cardId: string | undefined) => `[data-item-id="${cardId}"]`;

/** Clicks in the middle of the element, after the pointer has rested there for a moment. */
async function approach(page: Page, selector: string): Promise<() => Promise<void>> {
  const element = page.locator(selector).first();
  // The long timeout covers the first opening, which may have to wait until the board has been
  // downloaded.
  await element.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
  // Read after the pause, so that the click lands where the element has come to rest.
  const box = await element.boundingBox();
  if (!box) throw new Error(`${selector} is not visible`);
  // A click at fixed coordinates skips the checks that a locator makes before it clicks, so they
  // don't run during the measurement.
  return () => page.mouse.click(box.x + box.width / 2, box.y + box.height / 2);
}

async function openBoard(page: Page, { boardId, cardIds }: LargeBoard): Promise<number> {
  const click = await approach(page, `a[href*="${boardId}"]`);
  // The first card of the third group has to be present before the board counts as shown.
  return measureResponse(page, { event: 'click', present: getTile(cardIds[2]?.[0]) }, click);
}

async function openCard(page: Page, cardId: string | undefined): Promise<number> {
  const click = await approach(page, `${getTile(cardId)} .CardTileTitle`);
  const time = await measureReadable(page, '.CardEditPane__fields', click);
  // Closing the card isn't part of the time, but the next click needs the board uncovered.
  await page.keyboard.press('Escape');
  await page.waitForTimeout(SETTLE_MS);
  return time;
}

async function leaveBoard(page: Page): Promise<void> {
  await page.getByRole('link', { name: 'All my tasks' }).click({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
}

/** The moments that people feel many times an hour: opening a board, and a card on it. */
export default async function (bench: Bench): Promise<void> {
  const board = await createLargeBoard();
  const dataFolder = createTemporaryFolder();
  const times = {
    board: [] as number[],
    card: [] as number[],
    laterBoard: [] as number[],
    laterCard: [] as number[],
  };
  try {
    await createMeasuring({ account: board.account, dataFolder })(async (page) => {
      // This time is thrown away, because it can include the first download.
      await openBoard(page, board);
      while (times.board.length < RUNS) {
        await leaveBoard(page);
        // A reload before the data is saved could make the page fetch it again, and the times
        // would include that.
        await waitUntilSaved(page);
        await page.reload();
        times.board.push(await openBoard(page, board));
        // The length has just grown, so the five turns take their cards from groups 1, 2, 0, 1 and
        // 2.
        const [first, second] = board.cardIds[times.board.length % 3] ?? [];
        times.card.push(await openCard(page, first));
        // A different card of the same group, opened in the same load, shows the cost once the
        // code for cards has already run.
        times.laterCard.push(await openCard(page, second));
        await leaveBoard(page);
        times.laterBoard.push(await openBoard(page, board));
      }
    });
  } finally {
    await board.account.close();
    removeFolder(dataFolder);
  }
  const report = (name: string, goal: string, values: readonly number[]) =>
    bench.report(name, goal, median(values), 'ms');
  report(
    '5,000 cards: click on the board until its cards are painted, first time after a load',
    '',
    times.board,
  );
  report('5,000 cards: click on the board until its cards are painted', 'within 60 ms', times.laterBoard);
  report(
    'click on a card until its details can be read, first time after a load',
    'within 210 ms',
    times.card,
  );
  report('click on a card until its details can be read', 'within 210 ms', times.laterCard);
}
