import { withTimeout } from 'es-toolkit';
import type { Page } from 'playwright';
import type { Bench } from './Bench';
import {
  type BoardWindow,
  probeFrames,
  probeReadable,
  probeResponse,
  type ResponseProbe,
} from './boardProbes';

/** How long to let the page settle after a step, in milliseconds. */
export const SETTLE_MS = 500;
const PROBE_TIMEOUT_MS = 30_000;

/** A frame normally takes 16.7 ms, and 33 ms if one is dropped. */
const LATE_FRAME_MS = 25;

/** `frames` are the times between frames, in milliseconds. */
export function reportFramesOnTime(bench: Bench, name: string, frames: readonly number[]): void {
  const onTime = (100 * frames.filter((time) => time < LATE_FRAME_MS).length) / frames.length;
  bench.report(name, 'at least 95 %', onTime, '%');
}

/** Returns what the page keeps in memory after a garbage collection, in bytes. */
export async function readHeap(page: Page): Promise<number> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  return usedSize;
}

export async function measureHeap(bench: Bench, name: string, page: Page): Promise<void> {
  bench.report(`${name}: the page's heap`, 'under 80 MB', (await readHeap(page)) / 1e6, 'MB');
}

/** Returns the time from an input until its result has been painted, in milliseconds. */
export async function measureResponse(
  page: Page,
  probe: ResponseProbe,
  act: () => Promise<void>,
): Promise<number> {
  await page.evaluate(probeResponse, probe);
  return readResponse(page, act);
}

/** Returns the time from a click until an element can be read, with any animation over, in milliseconds. */
export async function measureReadable(
  page: Page,
  selector: string,
  click: () => Promise<void>,
): Promise<number> {
  await page.evaluate(probeReadable, selector);
  return readResponse(page, click);
}

async function readResponse(page: Page, act: () => Promise<void>): Promise<number> {
  await act();
  const read = () => page.evaluate(() => (window as BoardWindow).responseTime);
  const time = await withTimeout(read, PROBE_TIMEOUT_MS);
  await page.waitForTimeout(SETTLE_MS);
  return time ?? Number.NaN;
}

/** Returns the times between frames, in milliseconds. */
export async function recordFrames(page: Page, act: () => Promise<unknown>): Promise<number[]> {
  await page.evaluate(probeFrames);
  await act();
  return page.evaluate(() => (window as BoardWindow).stopFrames?.() ?? []);
}
