/*
 * Measures how fast a large board with custom fields opens, drags and scrolls in its calendar and
 * timeline views. Both views share one account and one data folder, and each goes through the same
 * launches: one that downloads the changed view, three that time the opening, and one that drags
 * cards and then scrolls. The view has to be pushed before these launches, because they don't
 * choose one themselves. The account is closed and the folder removed even if a measurement fails.
 */
import type { Page } from 'playwright';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { addLargeBoardFields } from './addLargeBoardFields';
import { type Bench, median } from './Bench';
import { scrollBoardSideways } from './boardProbes';
import { createLargeBoard, type LargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { measureResponse, recordFrames, reportFramesOnTime, SETTLE_MS } from './pageFigures';

const OPEN_LAUNCHES = 3;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
/** Each step of the pointer takes about one frame. */
const STEPS_PER_DRAG = 40;
const DRAGS = 3;

interface View {
  readonly name: string;
  /** The stored value of the board's view. */
  readonly webPreferredView: number;
  /** Matches the cards that can be dragged. */
  readonly card: string;
  /**
   * Must be called as a method of the view, because the implementations read `this.name` for their
   * reports.
   */
  readonly measureScrolling: (bench: Bench, page: Page) => Promise<void>;
}

/** Scrolls down by `step` pixels per frame. Runs in the page. */
async function scrollDown({
  view,
  step,
  frames,
}: {
  view: string;
  step: number;
  frames: number;
}): Promise<void> {
  const element = document.querySelector(view);
  if (!element) throw new Error('The view is not open');
  for (let frame = 0; frame < frames; frame++) {
    element.scrollTop += step;
    // Waiting for a frame after each step fixes the distance per frame: 120 frames of 30 pixels
    // ask for 3,600 pixels, and the browser stops at the end of the content.
    await new Promise(requestAnimationFrame);
  }
  element.scrollTop = 0;
}

const VIEWS: readonly View[] = [
  {
    name: 'calendar of 5,000 cards',
    webPreferredView: 2,
    card: '.CalendarDay .CardItem',
    async measureScrolling(bench, page) {
      // The switch to the week and its settling stay outside the recording, so the frames show
      // scrolling alone.
      await page.getByRole('combobox', { name: 'Period' }).click();
      await page.getByRole('option', { name: 'Week' }).click();
      await page.waitForTimeout(SETTLE_MS);
      const view = '.CalendarDay--isToday .ColumnList';
      const frames = await recordFrames(page, () =>
        page.evaluate(scrollDown, { view, step: 30, frames: 120 }),
      );
      reportFramesOnTime(bench, `${this.name}: frames on time, scrolling a day of the week`, frames);
    },
  },
  {
    name: 'timeline of 5,000 cards',
    webPreferredView: 3,
    card: '.TimelineBar',
    async measureScrolling(bench, page) {
      const down = await recordFrames(page, () =>
        page.evaluate(scrollDown, { view: '.Timeline', step: 60, frames: 200 }),
      );
      reportFramesOnTime(bench, `${this.name}: frames on time, scrolling down`, down);
      const sideways = await recordFrames(page, () =>
        page.evaluate(scrollBoardSideways, { view: '.Timeline', step: 120 }),
      );
      reportFramesOnTime(bench, `${this.name}: frames on time, scrolling through the days`, sideways);
    },
  },
];

async function openBoard(page: Page, { name }: LargeBoard, { card }: View): Promise<number> {
  const link = page.getByRole('link', { name });
  // A person's pointer travels to the link first.
  await link.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  await page.waitForTimeout(SETTLE_MS);
  return measureResponse(page, { event: 'click', present: card }, () => link.click());
}

/** Returns the centres of the cards that aren't covered by anything. Runs in the page. */
function findVisibleCards(card: string): { x: number; y: number }[] {
  return [...document.querySelectorAll(card)].flatMap((element) => {
    const { x, y, width, height } = element.getBoundingClientRect();
    const centre = { x: x + width / 2, y: y + height / 2 };
    // The centre of a card at x 100 with a width of 80 is 140. Outside the viewport
    // `elementFromPoint` returns null, which `contains` answers with false, so cards out of sight
    // are dropped as well as covered ones.
    return element.contains(document.elementFromPoint(centre.x, centre.y)) ? [centre] : [];
  });
}

/** Drags cards across the view and back, and cancels each drag. */
async function measureDragging(bench: Bench, page: Page, { name, card }: View): Promise<void> {
  // The centres are read once for the three drags, so each drag has to leave the cards where they
  // were.
  const cards = (await page.evaluate(findVisibleCards, card)).slice(0, DRAGS);
  if (cards.length < DRAGS) throw new Error('Too few cards are visible');
  const frames: number[] = [];
  for (const { x, y } of cards) {
    await page.mouse.move(x, y);
    await page.mouse.down();
    // One recording covers both ways, about 80 frames. The button is pressed before it and the
    // drag cancelled after it.
    const drag = async () => {
      await page.mouse.move(700, 600, { steps: STEPS_PER_DRAG });
      await page.mouse.move(x, y, { steps: STEPS_PER_DRAG });
    };
    frames.push(...(await recordFrames(page, drag)));
    // Escape has to come before the release, which would otherwise drop the card.
    await page.keyboard.press('Escape');
    await page.mouse.up();
    await page.waitForTimeout(SETTLE_MS);
  }
  reportFramesOnTime(bench, `${name}: frames on time, dragging a card`, frames);
}

export default async function (bench: Bench): Promise<void> {
  const board = await createLargeBoard();
  const { account, boardId } = board;
  const { device } = account;
  const dataFolder = createTemporaryFolder();
  const inApplication = createMeasuring({ account, dataFolder });

  try {
    await addLargeBoardFields(board);
    for (const view of VIEWS) {
      const { name, webPreferredView } = view;
      await device.pull();
      // The spread keeps the other properties of the record, so the push changes just the view.
      await device.push({ board: [{ ...device.get('board', boardId), webPreferredView }] });
      // The first launch downloads the changes. The others read them from disk, as an everyday start does.
      await inApplication(async (page) => {
        await openBoard(page, board, view);
        await waitUntilSaved(page);
      });
      const opens: number[] = [];
      // Three launches have a true middle value: 310, 250 and 280 ms report 280.
      while (opens.length < OPEN_LAUNCHES)
        opens.push(await inApplication((page) => openBoard(page, board, view)));
      bench.report(`${name}: first click until cards are painted`, 'within 300 ms', median(opens), 'ms');
      await inApplication(async (page) => {
        await openBoard(page, board, view);
        await measureDragging(bench, page, view);
        await view.measureScrolling(bench, page);
      });
    }
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
