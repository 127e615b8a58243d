/*
 * Measures how quickly the search reacts while someone types, with a large account that is already
 * stored on the device. `search` installs `probeKeys` in the page before the first key, types a
 * query and then waits for the promise that the probe left on `window`. Each launch yields one
 * entry per query, in the order of `QUERIES`, and the reports rely on that order to gather the
 * times of a query.
 */
import { chunk } from 'es-toolkit';
import type { Page } from 'playwright';
import { createTemporaryFolder, launchApplication, removeFolder } from '../test/app/launchApplication';
import { waitUntilSaved } from '../test/app/mirror';
import { type Bench, median } from './Bench';
import { createLargeBoard } from './createLargeBoard';
import { createCategoryItems, createTaskItems } from './createTaskItems';

const NAME = '20,000 tasks and 5,000 cards';
const LAUNCHES = 3;
const KEY_INTERVAL_MS = 90;
/**
 * `getWord` reads a number as three base-15 digits, lowest first. 465 is 0 + 1 * 15 + 2 * 225,
 * which gives "badefi", so the first query is a complete word.
 */
const SYLLABLES = 'ba de fi go hu ka le mi no pu ra se ti vo wa'.split(' ');
/** Every task's title has the word "the", so the last query is the worst case. */
const QUERIES = ['badefi', 'ash glaze', 'rase ti', 'the'];

interface KeyTimes {
  /** For each key, the time until the next frame was painted. */
  letters: number[];
  /** The time from the last key until results that match the whole query were painted. */
  results: number;
}

type ProbedWindow = typeof window & { keyTimes?: Promise<KeyTimes> };

/**
 * Playwright sends the source of this function to the page, so its helpers have to be defined
 * inside it and can't come from this module.
 */
function probeKeys(query: string): void {
  // Stored instead of returned: `evaluate` would wait for a returned promise, and the typing could
  // never begin.
  (window as ProbedWindow).keyTimes = new Promise((resolve) => {
    const afterPaint = (run: () => void) => {
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = run;
      // Animation frame callbacks run before the browser paints. The message posted from one
      // arrives as a separate task, after that frame.
      requestAnimationFrame(() => port2.postMessage(null));
    };
    const letters: number[] = [];
    let lastKey = 0;
    const handleKeyDown = ({ key, ctrlKey, timeStamp }: KeyboardEvent) => {
      // Skips keys with long names, such as "Control" and "Escape", and the "f" of the shortcut. A
      // space counts as a letter.
      if (key.length > 1 || ctrlKey) return;
      lastKey = timeStamp;
      afterPaint(() => letters.push(performance.now() - timeStamp));
    };
    const observer = new MutationObserver(() => {
      const marked = [...document.querySelectorAll('.AppHeaderSearchResult b')].map((b) => b.textContent);
      // For "rase ti", a result has to mark exactly "ti". Results for the unfinished "rase t" mark
      // less and don't end the measurement.
      if (!marked.some((text) => text.toLowerCase() === query.split(' ').at(-1))) return;
      // Stops before the next paint, so that further changes can't schedule a second result.
      observer.disconnect();
      removeEventListener('keydown', handleKeyDown, true);
      afterPaint(() => resolve({ letters, results: performance.now() - lastKey }));
    });
    // Listening in the capture phase gets the key before the search field handles it. Removing the
    // listener needs the same `true`.
    addEventListener('keydown', handleKeyDown, true);
    observer.observe(document.body, { childList: true, subtree: true, characterData: true });
  });
}

/** Opens the search and types at once, while the index is still being built. */
async function search(page: Page, query: string): Promise<KeyTimes> {
  await page.evaluate(probeKeys, query);
  await page.keyboard.press('Control+f');
  await page.keyboard.type(query, { delay: KEY_INTERVAL_MS });
  const times = await page.evaluate(() => (window as ProbedWindow).keyTimes as Promise<KeyTimes>);
  await page.keyboard.press('Escape');
  // The next query must start from a closed search.
  await page.locator('.AppHeaderSearchPopover').waitFor({ state: 'detached' });
  return times;
}

/** Returns one of 3,375 made-up words. */
const getWord = (n: number) => [n, n / 15, n / 225].map((part) => SYLLABLES[Math.floor(part) % 15]).join('');

export default async function (bench: Bench): Promise<void> {
  const { account } = await createLargeBoard();
  const dataFolder = createTemporaryFolder();
  const launches: KeyTimes[][] = [];
  try {
    await account.device.push({
      category: createCategoryItems().map((list) => ({ ...list, isDefault: false })),
    });
    // Words repeat after 3,375 numbers, so the shifts keep titles apart. Tasks 0 and 3,375 both
    // start with "bababa", but their second words are "bababa" and "lebaba".
    const tasks = createTaskItems(20_000).map((task, i) => ({
      ...task,
      title: `${getWord(i)} the ${getWord(i * 7 + (i >> 9))} ${getWord(i * 31 + (i >> 5))}`,
    }));
    for (const task of chunk(tasks, 5_000)) await account.device.push({ task });

    // The first launch only downloads the records.
    for (let launch = 0; launch <= LAUNCHES; launch++) {
      const { page, stop } = await launchApplication({ account, dataFolder });
      try {
        await page.getByRole('link', { name: 'Large board' }).waitFor({ timeout: 120_000 });
        await waitUntilSaved(page);
        // `finally` still stops the application when this skips the rest.
        if (launch === 0) continue;
        await page.waitForTimeout(2_000);
        const times: KeyTimes[] = [];
        for (const query of QUERIES) times.push(await search(page, query));
        launches.push(times);
      } finally {
        await stop();
      }
    }
  } finally {
    await account.close();
    removeFolder(dataFolder);
  }

  for (const [index, query] of QUERIES.entries()) {
    // Picks the same query out of each launch, which gives three samples.
    const times = launches.flatMap((launch) => launch[index] ?? []);
    const name = `${NAME}, "${query}"`;
    bench.report(
      `${name}: last key to results`,
      'within 100 ms',
      median(times.map(({ results }) => results)),
      'ms',
    );
    // Takes the slowest letter of each launch first and then the median of those, so a single bad
    // launch doesn't decide the figure.
    bench.report(
      `${name}: slowest letter`,
      'within 50 ms',
      median(times.map(({ letters }) => Math.max(...letters))),
      'ms',
    );
  }
}
