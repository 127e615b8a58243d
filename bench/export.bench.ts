/*
 * Measures exporting a board of 5,000 cards as CSV and as Excel, and importing 1,000 pasted rows.
 * One running application serves all the measurements in turn, and each round starts from the
 * board's menu. The imports come last, so the rows that they add are not part of the exports.
 */
import type { Locator, Page } from 'playwright';
import { createTemporaryFolder, launchApplication, removeFolder } from '../test/app/launchApplication';
import { type Bench, median } from './Bench';
import { createLargeBoard } from './createLargeBoard';
import { measureResponse, SETTLE_MS } from './pageFigures';

const RUNS = 3;
const IMPORTED_ROWS = 1000;
const FIRST_SYNC_TIMEOUT_MS = 120_000;
const SPINNER = '.ButtonBlock .LoadingSpinnerIcon, .ButtonRounded .LoadingSpinnerIcon';

const button = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true });

async function chooseInBoardMenu(page: Page, item: string): Promise<void> {
  // Playwright refuses to click when a locator matches several elements, hence the first match
  // within the main area.
  await button(page.getByRole('main'), 'More options').first().click();
  await button(page, item).click();
  await page.waitForTimeout(SETTLE_MS);
}

async function measureExport(bench: Bench, page: Page, format: 'CSV' | 'Excel'): Promise<void> {
  const [spinners, downloads]: [number[], number[]] = [[], []];
  while (downloads.length < RUNS) {
    await chooseInBoardMenu(page, 'Print & Export');
    // One click gives two figures. measureResponse times the spinner, while the action passed to
    // it times the download with its own clock and stores the result itself.
    const spinner = measureResponse(page, { event: 'click', present: SPINNER }, async () => {
      const start = performance.now();
      // Waiting for the download starts before the click, because a quick download could otherwise
      // be over before anyone listens.
      await Promise.all([page.waitForEvent('download'), button(page, format).click()]);
      downloads.push(performance.now() - start);
    });
    spinners.push(await spinner);
  }
  bench.report(
    `exporting 5,000 cards as ${format}: a spinner appears`,
    'within 100 ms',
    median(spinners),
    'ms',
  );
  bench.report(`exporting 5,000 cards as ${format}`, 'within 2,000 ms', median(downloads), 'ms');
}

/** Pastes rows into the grid. A headless browser has no system clipboard. */
function pasteRows(count: number): void {
  const clipboardData = new DataTransfer();
  // Tabs separate the columns and line breaks the rows, as in text copied from a spreadsheet.
  const rows = Array.from({ length: count }, (_, index) => `Row ${index}\tA note\t2027-03-05\t2027-03-01`);
  clipboardData.setData('text/plain', rows.join('\r\n'));
  const options = { clipboardData, bubbles: true, cancelable: true };
  // The event goes to the focused element, so the grid must have the focus by now. It bubbles to
  // reach handlers on elements further up.
  document.activeElement?.dispatchEvent(new ClipboardEvent('paste', options));
}

async function measureImport(bench: Bench, page: Page): Promise<void> {
  const times: number[] = [];
  while (times.length < RUNS) {
    await chooseInBoardMenu(page, 'Import from Spreadsheet');
    await page.evaluate(pasteRows, IMPORTED_ROWS);
    // The import counts as done when the board is present and the import dialog is gone.
    const probe = { event: 'click', present: '.KanbanView', absent: '.BoardSpreadSheetImport' } as const;
    times.push(await measureResponse(page, probe, () => button(page, 'Continue').click()));
  }
  bench.report('importing 1,000 rows until the dialog has closed', 'within 2,000 ms', median(times), 'ms');
}

export default async function (bench: Bench): Promise<void> {
  const { account, name } = await createLargeBoard();
  const dataFolder = createTemporaryFolder();
  const { page, stop } = await launchApplication({ account, dataFolder });
  try {
    await page.getByRole('link', { name }).click({ timeout: FIRST_SYNC_TIMEOUT_MS });
    await page.locator('.CardTileTitle').first().waitFor();
    await measureExport(bench, page, 'CSV');
    await measureExport(bench, page, 'Excel');
    await measureImport(bench, page);
  } finally {
    await stop();
    await account.close();
    removeFolder(dataFolder);
  }
}
