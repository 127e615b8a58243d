/*
 * Measures the time from a system-wide hotkey until typed characters arrive in the new-task form,
 * on a Linux test desktop. The keys come from outside the browser, while a script in the page
 * notes the first input event, and the difference of the two clock times is the result. The
 * application starts three times, and the first opening after each start is reported apart from
 * the five that follow.
 */
import type { BrowserContext } from 'playwright';
import { listMissingDesktopPackages } from '../scripts/testDesktop.js';
import { createTemporaryFolder, launchApplication, removeFolder } from '../test/app/launchApplication';
import { TestAccount } from '../test/app/TestAccount';
import { prepareHotkey } from '../test/desktop/prepareHotkey';
import { TestDesktop } from '../test/desktop/TestDesktop';
import { type Bench, median } from './Bench';

const STARTS = 3;
const OPENINGS_PER_START = 6;
/** Presses a key every 10 ms for a second. The terminal gets the keys until the form is ready. */
const TYPE = 'xdotool key --delay 10 --repeat 100 x';

type ProbedWindow = Window & { firstInputTime?: number };

function recordFirstInput(): void {
  addEventListener('input', () => {
    // Only the first input sets the time. It uses the wall clock, because the start time comes
    // from the date command and not from the page.
    (window as ProbedWindow).firstInputTime ??= Date.now();
  });
}

/**
 * Reads the time and clears it, so that the next opening can record its own.
 */
function takeFirstInput(): number | undefined {
  const { firstInputTime } = window as ProbedWindow;
  delete (window as ProbedWindow).firstInputTime;
  return firstInputTime;
}

/** Returns the milliseconds from the hotkey until the first character has arrived in the form. */
async function timeOpening(desktop: TestDesktop, context: BrowserContext): Promise<number> {
  // The shell prints the time right before it sends the hotkey, so starting the shell is not
  // counted.
  const start = Number(
    await desktop.run('sh', '-c', `date +%s%3N; xdotool key --delay 0 ctrl+alt+a; ${TYPE}`),
  );
  const end = await desktop.waitFor('the first character', async () => {
    // Evaluating fails while the page is still navigating.
    const time = await context
      .pages()[1]
      ?.evaluate(takeFirstInput)
      .catch(() => undefined);
    // A slow form can appear after the 100 keys have run out, so another second of typing follows
    // each check without a result.
    if (time === undefined) await desktop.run('sh', '-c', TYPE);
    return time;
  });
  await desktop.press('Escape');
  await desktop.waitFor(
    'the window to close',
    async () => (await desktop.listWindows()).length === 2 || undefined,
  );
  // Keys that were still on their way have set the time again.
  await context.pages()[1]?.evaluate(takeFirstInput);
  return end - start;
}

export default async function (bench: Bench): Promise<void> {
  const missing = listMissingDesktopPackages().join(' ');
  if (missing) {
    console.log(`hotkey: skipped, because it needs Linux and these Debian packages: ${missing}`);
    return;
  }
  const desktop = await TestDesktop.create();
  const device = { account: await TestAccount.create({ seed: 'demo' }), dataFolder: createTemporaryFolder() };
  const firstTimes: number[] = [];
  const laterTimes: number[] = [];
  try {
    await desktop.startPanel();
    await prepareHotkey(device);
    const terminal = await desktop.startTerminal();
    for (let start = 0; start < STARTS; start++) {
      const { page, stop } = await launchApplication({ ...device, desktop });
      try {
        // An init script affects only pages that load after it was added, so it must be there
        // before the hidden window is created.
        await page.context().addInitScript(recordFirstInput);
        await page.getByRole('main').waitFor();
        await desktop.waitForTrayIcon();
        // The window is prepared some time after that.
        await desktop.waitFor('the hidden new-task window', async () => page.context().pages()[1]);
        await page.context().pages()[1]?.waitForLoadState();
        for (let opening = 0; opening < OPENINGS_PER_START; opening++) {
          // The terminal takes the focus, and with it the keys that are typed before the form is
          // ready.
          await desktop.activate(terminal);
          (opening === 0 ? firstTimes : laterTimes).push(await timeOpening(desktop, page.context()));
        }
      } finally {
        await stop();
      }
    }
  } finally {
    await device.account.close();
    removeFolder(device.dataFolder);
    await desktop.destroy();
  }
  // Three starts give 3 first times and 15 later ones.
  bench.report('hotkey: until typing arrives, the first time', 'under 500 ms', median(firstTimes), 'ms');
  bench.report('hotkey: until typing arrives', 'under 150 ms', median(laterTimes), 'ms');
}
