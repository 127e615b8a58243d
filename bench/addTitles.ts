import { withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';

/** The pace of a fast typist. Enter follows the last letter at the same pace. */
const KEY_INTERVAL_MS = 90;
const PROBE_TIMEOUT_MS = 30_000;

type ProbedWindow = Window & { enterTime?: Promise<number> };

interface Probe {
  title: string;
  /** A selector of the elements that show titles. */
  shownIn: string;
}

/**
 * Types titles into the focused quick-add bar, key by key as a person would. Returns the milliseconds from each Enter
 * until the new row or card is painted.
 */
export async function addTitles(
  page: Page,
  { count, shownIn }: { count: number; shownIn: string },
): Promise<number[]> {
  const times: number[] = [];
  while (times.length < count) {
    const title = `Parcel ${Math.random().toString(36).slice(2, 8).replace(/\d/g, 'q')}`;
    await page.evaluate(probeEnter, { title, shownIn });
    await page.keyboard.type(title, { delay: KEY_INTERVAL_MS });
    await page.keyboard.press('Enter');
    const read = () => page.evaluate(() => (window as ProbedWindow).enterTime);
    // Otherwise a title that never appears would block the remaining measurements.
    times.push((await withTimeout(read, PROBE_TIMEOUT_MS)) ?? Number.NaN);
  }
  return times;
}

/** Runs in the page. Measures the time from the next Enter key press until the title is painted. */
function probeEnter({ title, shownIn }: Probe): void {
  (window as ProbedWindow).enterTime = new Promise((resolve) => {
    let pressed = Number.NaN;
    const observer = new MutationObserver(() => {
      if (![...document.querySelectorAll(shownIn)].some((element) => element.textContent === title)) return;
      observer.disconnect();
      const { port1, port2 } = new MessageChannel();
      port1.onmessage = () => resolve(performance.now() - pressed);
      requestAnimationFrame(() => port2.postMessage(null));
    });
    const handleKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'Enter') return;
      pressed = event.timeStamp;
      removeEventListener('keydown', handleKeyDown, true);
      observer.observe(document.body, { childList: true, subtree: true });
    };
    addEventListener('keydown', handleKeyDown, true);
  });
}
