/*
 * Builds the kit page with Vite, serves it and measures it in Chromium: the time between frames
 * while a long list scrolls, and the time until a menu is laid out. scrollThrough and openMenu run
 * inside the page, so they can use only their arguments and what the browser provides, and errors
 * thrown there fail the benchmark.
 */
import { chromium } from 'playwright';
import { build, preview } from 'vite';
import { findChromium } from '../scripts/findChromium.js';
import { type Bench, median } from './Bench';

const FRAMES = 300;
const PIXELS_PER_FRAME = 240;

/** Scrolls a little further on each frame and returns the milliseconds between frames. */
function scrollThrough([frames, pixels]: [number, number]): Promise<number[]> {
  const scroller = document.querySelector('.VirtualizedTransitionGroup')?.parentElement;
  if (!scroller) throw new Error('The gallery shows no long list');
  return new Promise((resolve) => {
    const times: number[] = [];
    const step = (time: number) => {
      times.push(time);
      scroller.scrollTop += pixels;
      // It takes 301 timestamps to get 300 intervals. After slice(1), the same index in times
      // points to the previous frame, so 0, 16 and 34 give 16 and 18.
      if (times.length <= frames) requestAnimationFrame(step);
      else resolve(times.slice(1).map((end, index) => end - (times[index] ?? end)));
    };
    requestAnimationFrame(step);
  });
}

/**
 * Repeatedly opens and closes the menu. Returns the milliseconds from each click until the menu is laid out.
 */
async function openMenu(times: number): Promise<number[]> {
  const opener = [...document.querySelectorAll('button')].find(({ textContent }) => textContent === 'More');
  if (!opener) throw new Error('The gallery shows no button with a menu');
  // The menu counts as open while its text is anywhere in the page.
  const isOpen = () => document.body.textContent.includes('Move to');
  const pause = () => new Promise((resolve) => setTimeout(resolve, 400));
  const results: number[] = [];
  while (results.length < times) {
    const start = performance.now();
    await new Promise<void>((resolve) => {
      const observer = new MutationObserver(() => {
        if (!isOpen()) return;
        observer.disconnect();
        resolve();
      });
      // Observing starts before the click, so that a menu rendered during the click is noticed as
      // well.
      observer.observe(document.body, { childList: true, subtree: true });
      opener.click();
    });
    // Forces the layout, so that it is part of the measured time.
    document.body.getBoundingClientRect();
    results.push(performance.now() - start);
    await pause();
    opener.click();
    // The old menu must be gone before the next round, or its text would end that measurement too
    // early.
    while (isOpen()) await pause();
  }
  return results;
}

export default async function (bench: Bench): Promise<void> {
  const configFile = 'config/vite.pages.ts';
  const outDir = '../.build/kit';
  const rollupOptions = { input: 'src/renderer/kit.html' };
  await build({ configFile, logLevel: 'warn', build: { outDir, rollupOptions } });
  const server = await preview({ configFile, logLevel: 'warn', build: { outDir }, preview: { port: 0 } });
  const browser = await chromium.launch({ executablePath: findChromium() });
  try {
    const page = await browser.newPage();
    // Port 0 lets the system choose a free port, so the address is known only once the server
    // runs.
    const [url] = server.resolvedUrls?.local ?? [];
    await page.goto(`${url}renderer/kit.html?theme=light&section=VirtualizedTransitionGroup`);
    await page.waitForSelector('.VirtualizedTransitionGroup__item');
    const frames = await page.evaluate(scrollThrough, [FRAMES, PIXELS_PER_FRAME] as [number, number]);
    bench.report('kit: frame while 10,000 rows scroll', '16.7 ms', median(frames), 'ms');
    bench.report('kit: longest frame while 10,000 rows scroll', 'under 50 ms', Math.max(...frames), 'ms');

    await page.goto(`${url}renderer/kit.html?theme=light&section=DropdownMenu`);
    await page.getByRole('button', { name: 'More' }).waitFor();
    bench.report('kit: open a menu', 'within 16.7 ms', median(await page.evaluate(openMenu, 11)), 'ms');
  } finally {
    await browser.close();
    await server.close();
  }
}
