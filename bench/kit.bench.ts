import { chromium } from 'playwright';
import { build, preview } from 'vite';
import { findChromium } from '../scripts/prepare.js';
import { type Bench, median } from './Bench';

const FRAMES = 300;
const PIXELS_PER_FRAME = 240;

/** Scrolls a little further in each frame; gives the milliseconds between the frames. */
function scrollThrough([frames, pixels]: [number, number]): Promise<number[]> {
  const scroller = document.querySelector('.VirtualizedTransitionGroup')?.parentElement;
  if (!scroller) throw new Error('The gallery shows no long list');
  return new Promise((resolve) => {
    const times: number[] = [];
    const step = (time: number) => {
      times.push(time);
      scroller.scrollTop += pixels;
      if (times.length <= frames) requestAnimationFrame(step);
      else resolve(times.slice(1).map((end, index) => end - (times[index] ?? end)));
    };
    requestAnimationFrame(step);
  });
}

export default async function (bench: Bench): Promise<void> {
  const configFile = 'vite.pages.ts';
  const outDir = '../.build/kit';
  const rollupOptions = { input: 'src/renderer/kit.html' };
  await build({ configFile, logLevel: 'warn', build: { outDir, rollupOptions } });
  const server = await preview({ configFile, logLevel: 'warn', build: { outDir }, preview: { port: 0 } });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    const [address] = server.resolvedUrls?.local ?? [];
    await page.goto(`${address}renderer/kit.html?theme=light&section=VirtualizedTransitionGroup`);
    await page.waitForSelector('.VirtualizedTransitionGroup__item');
    const frames = await page.evaluate(scrollThrough, [FRAMES, PIXELS_PER_FRAME] as [number, number]);
    bench.report('kit: frame while 10,000 rows scroll', '16.7 ms', median(frames), 'ms');
    bench.report('kit: longest frame of these', 'under 50 ms', Math.max(...frames), 'ms');
  } finally {
    await browser.close();
    await server.close();
  }
}
