import type { Page } from 'playwright';
import type { Bench } from './Bench';

/** A frame normally takes 16.7 ms, and 33 ms if one is dropped. */
const LATE_FRAME_MS = 25;

/** `frames` are the times between frames, in milliseconds. */
export function reportFramesOnTime(bench: Bench, name: string, frames: readonly number[]): void {
  const onTime = (100 * frames.filter((time) => time < LATE_FRAME_MS).length) / frames.length;
  bench.report(name, 'at least 95 %', onTime, '%');
}

export async function measureHeap(bench: Bench, name: string, page: Page): Promise<void> {
  const session = await page.context().newCDPSession(page);
  await session.send('HeapProfiler.collectGarbage');
  const { usedSize } = await session.send('Runtime.getHeapUsage');
  await session.detach();
  bench.report(`${name}: the page's heap`, 'under 80 MB', usedSize / 1e6, 'MB');
}
