/*
 * Measures the table view of a large board: how fast it opens, scrolls and shows a newly chosen
 * value. The view is stored on the board before the first launch, which fills the data folder that
 * the later launches share. Response times come from a probe that is placed in the page before the
 * input and read after it, while scrolling is timed frame by frame inside the page.
 */
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { addLargeBoardFields } from './addLargeBoardFields';
import { type Bench, median } from './Bench';
import { type BoardWindow, probeResponse, type ResponseProbe } from './boardProbes';
import { createLargeBoard, type LargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { reportFramesOnTime } from './pageFigures';

const NAME = 'table of 5,000 cards with 6 custom fields';
const OPEN_LAUNCHES = 3;
const RUNS = 5;
/** How long to let the page settle after a step, in milliseconds. */
const SETTLE_MS = 500;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
const TABLE_VIEW = 1;

const getRow = (cardId: string | undefined) => `.CardTableRow[data-item-id="${cardId}"]`;

/** Switches the board to the table view. */
async function chooseTable({ account: { device }, boardId }: LargeBoard): Promise<void> {
  await device.push({ board: [{ ...device.get('board', boardId), webPreferredView: TABLE_VIEW }] });
}

/**
 * The probe has to be in place before `act`, because it listens for the next input, and it throws
 * if the result is already there. Reading `responseTime` then waits for its promise. The settling
 * time comes after that and isn't part of the result.
 */
async function measureResponse(page: Page, probe: ResponseProbe, act: () => Promise<void>): Promise<number> {
  await page.evaluate(probeResponse, probe);
  await act();
  const time = await page.evaluate(() => (window as BoardWindow).responseTime);
  await page.waitForTimeout(SETTLE_MS);
  return time ?? Number.NaN;
}

async function openTable(page: Page, { name, cardIds }: LargeBoard): Promise<number> {
  const link = page.getByRole('link', { name });
  // A person's pointer travels to the link first.
  await link.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
  // The clock stops when the tenth card of the first section has its row, not at the first row.
  return measureResponse(page, { event: 'click', present: getRow(cardIds[0]?.[9]) }, () => link.click());
}

/** Scrolls by `step` pixels per frame and returns the times between the frames. Runs in the page. */
async function scrollTable({ frames, step }: { frames: number; step: number }): Promise<number[]> {
  const view = document.querySelector('.BoardTable');
  if (!view) throw new Error('No table is open');
  const times: number[] = [];
  // The first frame is just the starting point, so `frames` intervals come back: frames at 100,
  // 116 and 133 ms give 16 and 17.
  let last = await new Promise<number>(requestAnimationFrame);
  while (times.length < frames) {
    view.scrollTop += step;
    const now = await new Promise<number>(requestAnimationFrame);
    times.push(now - last);
    last = now;
  }
  view.scrollTop = 0;
  return times;
}

/** Chooses a stage for several cards. */
async function measureCells(page: Page, { cardIds }: LargeBoard): Promise<number[]> {
  // The browser limits the position to the right end, which brings the last columns into view. The
  // 0 keeps the rows at the top.
  await page.locator('.BoardTable').evaluate((view) => view.scrollTo(view.scrollWidth, 0));
  const times: number[] = [];
  for (const cardId of cardIds[0]?.slice(0, RUNS) ?? []) {
    const row = page.locator(getRow(cardId));
    await row.getByRole('combobox', { name: 'Stage' }).click();
    const option = page.getByRole('option', { name: 'Planned' });
    // Hovering and settling first keep the opening of the menu and the pointer's travel out of the
    // measured time.
    await option.hover();
    await page.waitForTimeout(SETTLE_MS);
    // The Stage cells start empty, so a tinted frame in this row means that the new value is
    // shown. Each card serves once, since the probe refuses a row that is tinted already.
    const present = `${getRow(cardId)} .FieldFrame--tinted`;
    times.push(await measureResponse(page, { event: 'pointerup', present }, () => option.click()));
  }
  return times;
}

export default async function (bench: Bench): Promise<void> {
  const board = await createLargeBoard();
  const { account } = board;
  const dataFolder = createTemporaryFolder();
  const inApplication = createMeasuring({ account, dataFolder });

  try {
    await addLargeBoardFields(board);
    await chooseTable(board);
    // The first launch downloads the records. The others read them from disk, as an everyday start does.
    await inApplication(async (page) => {
      await openTable(page, board);
      await waitUntilSaved(page);
    });
    const opens: number[] = [];
    while (opens.length < OPEN_LAUNCHES) opens.push(await inApplication((page) => openTable(page, board)));
    bench.report(`${NAME}: first click until rows are painted`, 'within 300 ms', median(opens), 'ms');

    await inApplication(async (page) => {
      await openTable(page, board);
      const frames = await page.evaluate(scrollTable, { frames: 200, step: 60 });
      reportFramesOnTime(bench, `${NAME}: frames on time, scrolling`, frames);
      await page.waitForTimeout(SETTLE_MS);
      const cells = await measureCells(page, board);
      bench.report(`${NAME}: a chosen value is painted`, 'within 50 ms', median(cells), 'ms');
    });
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
