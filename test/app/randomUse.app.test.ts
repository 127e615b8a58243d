/*
 * Uses the application at random for a number of steps and fails on the first error it shows. A
 * seeded generator picks each action, and listeners on the page collect uncaught errors, crashes
 * and console errors while the loop runs. Each problem is stored with the steps that led to it, so
 * a failing seed can be followed by hand.
 */
import type { Page } from 'playwright';
import { expect, test } from 'vitest';
import { createRandom, type Random } from '../createRandom';
import { createTestAccount, startApplication } from './startApplication';

/**
 * The seed is part of the test's name, so a failure shows which `VELMO_SEED` to set to draw from
 * the same random sequence.
 */
const SEED = Number(process.env.VELMO_SEED ?? 1);
const STEPS = Number(process.env.VELMO_STEPS ?? 80);

/** These end the session. */
const FORBIDDEN = /sign ?out|log ?out|delete (my )?account/i;
const TEXTS = ['tomorrow 5pm', '=1+2', '😀 ünï', '/', '#', 'x'];
/**
 * Picks are made from the flat list, so Escape, which is in it twice, is drawn twice as often as
 * another key.
 */
const KEYS = [
  ...['Escape', 'Escape', 'Enter', 'Tab', 'Space', 'Delete', 'Backspace'],
  ...['ArrowDown', 'ArrowUp', 'ArrowLeft', 'ArrowRight', 'Alt+ArrowDown'],
  ...['Alt+1', 'Alt+2', 'Alt+3', 'Alt+4', 'Alt+n', 'Alt+b', 'Alt+e', 'Control+f'],
];

/** Returns the name and the centre of everything that can be clicked now. */
function findTargets(page: Page) {
  return page
    .locator('button, a, [role=button], [role=checkbox], input, textarea, [contenteditable=true]')
    .evaluateAll((elements) =>
      elements.flatMap((element) => {
        const { left, top, width, height } = element.getBoundingClientRect();
        const [x, y] = [left + width / 2, top + height / 2];
        // A covered element is left out, because the topmost element at its centre is neither
        // itself nor its descendant. Outside the viewport `elementFromPoint` gives null, and
        // `contains(null)` is false, so those are left out too.
        if (!element.contains(document.elementFromPoint(x, y))) return [];
        return [{ x, y, name: (element.ariaLabel || element.textContent || element.className).slice(0, 40) }];
      }),
    );
}

/** Clicks, types or presses a key, and returns a description of it. */
async function takeStep(page: Page, random: Random): Promise<string> {
  // With targets on the page, about 70% of the steps click, 7.5% type (0.3 × 0.25) and 22.5% press
  // a key. Without targets a click step falls through to typing or a key.
  if (random.chance(0.7)) {
    const targets = (await findTargets(page)).filter(({ name }) => !FORBIDDEN.test(name));
    if (targets.length > 0) {
      const { x, y, name } = random.pick(targets);
      await page.mouse.click(x, y, { clickCount: random.chance(0.1) ? 2 : 1 });
      return `click "${name}"`;
    }
  }
  if (random.chance(0.25)) {
    const text = random.pick(TEXTS);
    await page.keyboard.type(text);
    return `type "${text}"`;
  }
  const key = random.pick(KEYS);
  await page.keyboard.press(key);
  return key;
}

test(`random clicks and keys don't break the application (seed ${SEED})`, async () => {
  const account = await createTestAccount({ seed: 'demo' });
  const { page } = await startApplication({ account });
  const random = createRandom(SEED);
  const steps: string[] = [];
  const problems: string[] = [];
  // A step is added to `steps` after it has finished, so an error raised during a step is listed
  // with the eight steps before it, without the current one.
  const report = (problem: string) => void problems.push(`${steps.slice(-8).join(' → ')}: ${problem}`);
  page.on('pageerror', (error) => report(error.stack ?? error.message));
  page.on('crash', () => report('the page crashed'));
  page.on('console', (message) => {
    // The service may refuse a request, and the application says so.
    if (/with a status of 4\d\d/.test(message.text())) return;
    if (message.type() === 'error') report(`${message.text()} ${message.location().url}`);
  });
  await page.getByRole('main').waitFor();
  // One problem ends the loop, since later errors could be mere results of the first.
  while (steps.length < STEPS && problems.length === 0) {
    steps.push(await takeStep(page, random));
    if ((await page.locator('.ErrorPage').count()) > 0) report('the crash page is shown');
  }
  expect(problems).toEqual([]);
});
