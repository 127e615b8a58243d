import { type Locator, page } from 'vitest/browser';

const METHODS = ['click', 'dblClick'] as const;

/**
 * With many pages at work, Chromium rarely loses a click on its way to the page. The command that sent it succeeds
 * nevertheless, so the test would wait in vain for what the click does.
 */
export function repeatLostClicks(locators: Pick<Locator, (typeof METHODS)[number]>): void {
  for (const method of METHODS) {
    const click = locators[method];
    locators[method] = async function (this: Locator, ...options) {
      let hasArrived = false;
      const notice = () => {
        hasArrived = true;
      };
      window.addEventListener('pointerdown', notice, { capture: true });
      try {
        await click.apply(this, options);
        if (hasArrived) return;
        console.log(`Repeating a ${method} that was lost`);
        await click.apply(this, options);
      } finally {
        window.removeEventListener('pointerdown', notice, { capture: true });
      }
    };
  }
}

// All locators share this prototype.
repeatLostClicks(Object.getPrototypeOf(page.elementLocator(document.body)));
