import { type Locator, page } from 'vitest/browser';

const METHODS = ['click', 'dblClick'] as const;
/** Milliseconds after which a command without any response has been lost, too. */
const RESPONSE_TIME = 60_000;

let pressCount = 0;
// Registered before those of the application, which may stop the event.
window.addEventListener(
  'pointerdown',
  () => {
    pressCount += 1;
  },
  { capture: true },
);

/**
 * With many pages at work, Chromium rarely loses a click on its way to the page. The command that sent it succeeds
 * nevertheless, so the test would wait in vain for what the click does.
 */
export function repeatLostClicks(locators: Pick<Locator, (typeof METHODS)[number]>): void {
  for (const method of METHODS) {
    const click = locators[method];
    locators[method] = async function (this: Locator, ...options) {
      const countBefore = pressCount;
      const timeout = new Promise((resolve) => setTimeout(resolve, RESPONSE_TIME));
      const sent = click.apply(this, options);
      // It can still fail after the timeout.
      sent.catch(() => {});
      await Promise.race([sent, timeout]);
      // An iframe doesn't pass on its events, but a click gives it the focus.
      if (pressCount > countBefore || document.activeElement instanceof HTMLIFrameElement) return;
      console.log(`Repeating a ${method} that was lost`);
      await click.apply(this, options);
    };
  }
}

// All locators share this prototype.
repeatLostClicks(Object.getPrototypeOf(page.elementLocator(document.body)));
