/*
 * Measures a custom view that groups 5,000 cards by person: how long it takes to open, and how
 * well frames keep up while it scrolls and while a column is dragged. The view is set up through
 * the device before the first launch. All launches share one data folder, which the first,
 * unmeasured one fills for the others.
 */
import type { Page } from 'playwright';
import { BasicStatus } from '../src/service/kinds/enums';
import { createTemporaryFolder, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { type Bench, median } from './Bench';
import { scrollBoardSideways } from './boardProbes';
import { createLargeBoard } from './createLargeBoard';
import { createMeasuring } from './createMeasuring';
import { measureResponse, recordFrames, reportFramesOnTime, SETTLE_MS } from './pageFigures';
import { probeScrolling } from './taskViewProbes';

const NAME = '5,000 cards by person';
const OPEN_LAUNCHES = 3;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
/** Each step of the pointer takes about one frame. */
const STEPS_PER_DRAG = 60;

async function openView(page: Page): Promise<number> {
  const link = page.getByRole('link', { name: NAME });
  // A person's pointer travels to the link first.
  await link.hover({ timeout: FIRST_SYNC_TIMEOUT_MS });
  // Lets the effects of hovering end, so that they do not count towards the click.
  await page.waitForTimeout(SETTLE_MS);
  // Asks for a card in a group that is a third child, so the first group alone does not end the
  // measurement.
  const present = '[data-group-id]:nth-child(3) .CustomViewCard';
  return measureResponse(page, { event: 'click', present }, () => link.click());
}

async function dragColumn(page: Page): Promise<void> {
  const box = await page.locator('.CustomViewSection .ColumnFrame__head').first().boundingBox();
  if (!box) throw new Error('The column to drag is not visible');
  const [x, y] = [box.x + 150, box.y + 20];
  await page.mouse.move(x, y);
  await page.mouse.down();
  // Moves far to the right and back in 120 steps, ending 20 pixels from the start.
  await page.mouse.move(x + 600, y + 100, { steps: STEPS_PER_DRAG });
  await page.mouse.move(x + 20, y, { steps: STEPS_PER_DRAG });
  await page.mouse.up();
}

export default async function (bench: Bench): Promise<void> {
  const { account, boardId } = await createLargeBoard();
  const { device } = account;
  // With a single view, the sidebar links to it directly.
  const [view, ...others] = device.all('userCustomView');
  const metadata = { type: 'PEOPLE', boardsIds: [boardId], sectionsIds: [] };
  // Spreading the existing views keeps their IDs, so the push changes those records instead of
  // adding new ones.
  await device.push({
    userCustomView: [
      { ...view, name: NAME, metadata },
      ...others.map((other) => ({ ...other, status: BasicStatus.DELETED })),
    ],
  });
  const dataFolder = createTemporaryFolder();
  const inApplication = createMeasuring({ account, dataFolder });

  try {
    // The first launch downloads the records. The others read them from disk, as an everyday start does.
    await inApplication(async (page) => {
      await openView(page);
      // The launch must not stop before the records are on disk, or the next one would have to
      // download them again.
      await waitUntilSaved(page);
    });
    const opens: number[] = [];
    // Each launch gives a single figure, because only the first click meets code that has not run
    // yet.
    while (opens.length < OPEN_LAUNCHES) opens.push(await inApplication(openView));
    bench.report(`${NAME}: first click until cards are painted`, 'within 300 ms', median(opens), 'ms');

    await inApplication(async (page) => {
      await openView(page);
      const down = await page.evaluate(probeScrolling, { frames: 200, step: 60 });
      reportFramesOnTime(bench, `${NAME}: frames on time, scrolling a column`, down);
      const scrollSideways = () =>
        page.evaluate(scrollBoardSideways, { view: '.CustomViewColumns', step: 10 });
      reportFramesOnTime(
        bench,
        `${NAME}: frames on time, scrolling the view`,
        await recordFrames(page, scrollSideways),
      );
      // Keeps work left over from scrolling out of the frames of the drag.
      await page.waitForTimeout(SETTLE_MS);
      const drag = await recordFrames(page, () => dragColumn(page));
      reportFramesOnTime(bench, `${NAME}: frames on time, dragging a column`, drag);
    });
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }
}
