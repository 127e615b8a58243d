/*
 * Measures the board with 5,000 cards: opening, scrolling, dragging, filtering, memory and the
 * effect of another member's change. One account and one data folder serve the whole run. The
 * first launch downloads the records and also counts React's renders, three more time the opening,
 * and a last one runs the remaining measurements in turn on the same page. There the drags move
 * cards from the first section to the third, while the filter watches cards of the second.
 */
import { spawn } from 'node:child_process';
import { availableParallelism } from 'node:os';
import { range } from 'es-toolkit';
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { type Bench, median } from './Bench';
import { type BoardWindow, probeBlankFrames, probeRenders, scrollBoardSideways } from './boardProbes';
import { createLargeBoard, type LargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { measureHeap, measureResponse, recordFrames, reportFramesOnTime, SETTLE_MS } from './pageFigures';
import { probeScrolling } from './taskViewProbes';

const NAME = '5,000 cards';
const OPEN_LAUNCHES = 3;
const RUNS = 5;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
/** Each step of the pointer takes about one frame. */
const STEPS_PER_DRAG = 40;

const getTile = (cardId: string | undefined) => `[data-item-id="${cardId}"]`;

async function openBoard(page: Page, { name, cardIds }: LargeBoard): Promise<number> {
  const link = page.getByRole('link', { name });
  // A person's pointer travels to the link first.
  await link.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
  // Waits for the first card of the third section, so the clock runs until that section shows its
  // cards too.
  return measureResponse(page, { event: 'click', present: getTile(cardIds[2]?.[0]) }, () => link.click());
}

async function measureScrolling(bench: Bench, page: Page): Promise<void> {
  const down = await page.evaluate(probeScrolling, { frames: 200, step: 60 });
  reportFramesOnTime(bench, `${NAME}: frames on time, scrolling a section`, down);
  const sideways = await recordFrames(page, () =>
    page.evaluate(scrollBoardSideways, { view: '.KanbanView', step: 30 }),
  );
  reportFramesOnTime(bench, `${NAME}: frames on time, scrolling the board`, sideways);
  await page.waitForTimeout(SETTLE_MS);
}

/** Keeps all cores busy with other programs while the board scrolls fast. */
async function measureBlankFrames(bench: Bench, page: Page): Promise<void> {
  // Starts one endless loop per available core. The loops don't end by themselves, so the
  // `finally` block kills them even if a measurement throws.
  const programs = range(availableParallelism()).map(() =>
    spawn(process.execPath, ['-e', 'for (;;);'], { stdio: 'ignore' }),
  );
  try {
    // The speeds are in pixels per millisecond: 3.6 for 2,000 ms asks for 7,200 pixels. At 60
    // frames per second that is 60 pixels a frame, and 1.8 gives 30, the same steps as in
    // `measureScrolling`.
    const scrolls = { 'a section': { down: true, speed: 3.6 }, 'the board': { down: false, speed: 1.8 } };
    for (const [name, scroll] of Object.entries(scrolls)) {
      const shares: number[] = [];
      while (shares.length < RUNS) {
        shares.push(await page.evaluate(probeBlankFrames, { ...scroll, duration: 2000 }));
        await page.waitForTimeout(SETTLE_MS);
      }
      bench.report(
        `${NAME}: blank frames with all cores busy, scrolling ${name}`,
        'under 5 %',
        median(shares),
        '%',
      );
    }
  } finally {
    for (const program of programs) program.kill('SIGKILL');
  }
}

/** Drags the top cards of the first section down, across the second section and into the third. */
async function measureDragging(bench: Bench, page: Page, { cardIds }: LargeBoard): Promise<void> {
  const frames: number[] = [];
  const drops: number[] = [];
  for (const cardId of cardIds[0]?.slice(0, RUNS) ?? []) {
    // The position is read anew for each card, because the drop before it took a card out of this
    // section and can shift the rest.
    const box = await page.locator(getTile(cardId)).boundingBox();
    if (!box) throw new Error('The card to drag is not visible');
    const [x, y] = [box.x + box.width / 2, box.y + 20];
    await page.mouse.move(x, y);
    await page.mouse.down();
    // The button is still down when `drag` ends, so the frames cover movement alone and the drop
    // is timed separately.
    const drag = async () => {
      await page.mouse.move(x, y + 400, { steps: STEPS_PER_DRAG });
      await page.mouse.move(x + 600, y + 150, { steps: STEPS_PER_DRAG });
    };
    frames.push(...(await recordFrames(page, drag)));
    // Matches once the tile sits in the third section and is no longer being dragged. Without the
    // class, a tile that is already there before the release would match too early.
    const present = `[data-group-id]:nth-child(3) ${getTile(cardId)}:not(.SortableItem--isDragging)`;
    drops.push(await measureResponse(page, { event: 'pointerup', present }, () => page.mouse.up()));
  }
  reportFramesOnTime(bench, `${NAME}: frames on time, dragging a card`, frames);
  bench.report(`${NAME}: drop until the new order is painted`, 'within 50 ms', median(drops), 'ms');
}

/** Filters by "Unassigned", which leaves every fourth card, and clears the filter again. */
async function measureFilter(bench: Bench, page: Page, { cardIds }: LargeBoard): Promise<void> {
  const toggle = () => page.getByRole('button', { name: 'Unassigned' }).click();
  // With every fourth card unassigned, index 3 stays and index 0 goes. The tile at index 3 can be
  // there before the filter is set, so the disappearance of index 0 is what marks the end.
  const [assigned, unassigned] = [getTile(cardIds[1]?.[0]), getTile(cardIds[1]?.[3])];
  const times = { set: [] as number[], cleared: [] as number[] };
  while (times.set.length < RUNS) {
    times.set.push(
      await measureResponse(page, { event: 'click', present: unassigned, absent: assigned }, toggle),
    );
    times.cleared.push(await measureResponse(page, { event: 'click', present: assigned }, toggle));
  }
  bench.report(`${NAME}: setting a filter`, 'within 100 ms', median(times.set), 'ms');
  bench.report(`${NAME}: clearing a filter`, 'within 100 ms', median(times.cleared), 'ms');
}

async function measureRemoteChange(
  bench: Bench,
  page: Page,
  { colleague, cardIds }: LargeBoard,
): Promise<void> {
  // Both names fit on one line. A tile whose height changes also makes its list update the scroll height.
  const [cardId, name] = [cardIds[1]?.[2], 'Renamed by a colleague'];
  // Starts the counting. `Object.assign` returns the window, and `&& null` keeps Playwright from
  // sending that back.
  await page.evaluate(() => Object.assign(window, { renderCounts: { cardIds: [], others: 0 } }) && null);
  await colleague.pull();
  const start = performance.now();
  // The clock covers the push, the way to this page and the display of the new name. The pull
  // before it isn't counted.
  await colleague.push({ card: [{ ...colleague.get('card', cardId), name }] });
  await page.locator(getTile(cardId)).getByText(name).waitFor();
  bench.report(
    `${NAME}: another member's change appears`,
    'within 1,000 ms',
    performance.now() - start,
    'ms',
  );

  // Renders that follow after the name has appeared are counted too.
  await page.waitForTimeout(SETTLE_MS);
  const counts = await page.evaluate(() => (window as BoardWindow).renderCounts);
  // Without this check, a probe that recorded nothing would report 0 tiles, which looks like a
  // good result.
  if (!counts?.cardIds.some((id) => id === cardId)) throw new Error('The probe missed the changed tile');
  bench.report(`${NAME}: tiles rendered for that change`, '1', counts.cardIds.length, 'tiles');
  bench.report(`${NAME}: other components of the board rendered for it`, '0', counts.others, 'components');
}

export default async function (bench: Bench): Promise<void> {
  const board = await createLargeBoard();
  const { account } = board;
  const dataFolder = createTemporaryFolder();
  const inApplication = createMeasuring({ account, dataFolder });

  try {
    // The first launch downloads the records. The others read them from disk, as an everyday start does.
    await inApplication(async (page) => {
      await openBoard(page, board);
      // An init script takes effect at the next navigation, hence the reload. The hook has to
      // exist before React starts, and the board is then opened again for the counting.
      await page.addInitScript(probeRenders);
      await waitUntilSaved(page);
      await page.reload();
      await openBoard(page, board);
      await measureRemoteChange(bench, page, board);
    });
    const opens: number[] = [];
    while (opens.length < OPEN_LAUNCHES) opens.push(await inApplication((page) => openBoard(page, board)));
    bench.report(`${NAME}: first click until cards are painted`, 'within 300 ms', median(opens), 'ms');

    await inApplication(async (page) => {
      await openBoard(page, board);
      await measureScrolling(bench, page);
      await measureDragging(bench, page, board);
      await measureFilter(bench, page, board);
      await measureHeap(bench, NAME, page);
      await measureBlankFrames(bench, page);
    });
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
