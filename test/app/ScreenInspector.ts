import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { Locator, Page } from 'playwright';
import { expect } from 'vitest';

const AXE = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

/** In milliseconds. */
const TIMEOUT = 90_000;

/** A text's ID instead of the text, or a value that should never be shown. */
const BROKEN_TEXT = /^(_|[A-Z]\w+)\.[\w.-]+$|\b(undefined|NaN|[Ii]nvalid date)\b|\[object /m;

interface AxeWindow extends Window {
  axe: {
    run(
      context: Element,
      options: object,
    ): Promise<{ violations: { id: string; help: string; nodes: { html: string }[] }[] }>;
  };
}

/** Returns the accessibility violations of everything that is visible. Runs in the page. */
async function findViolations(onlyColors: boolean): Promise<string[]> {
  // An element that is still fading in would fail the contrast check.
  for (const animation of document.getAnimations()) {
    if (animation.effect?.getComputedTiming().endTime !== Number.POSITIVE_INFINITY) animation.finish();
  }
  const rules = {
    // Menus and popovers are rendered outside the page's landmarks.
    region: { enabled: false },
    // Chromium itself puts a scrollable region without controls into the tab order.
    'scrollable-region-focusable': { enabled: false },
  };
  const options = {
    // Describing everything that is right would take longer than the checks.
    resultTypes: ['violations'],
    ...(onlyColors ? { runOnly: ['color-contrast'] } : { rules }),
  };
  // The page behind a dialog has been inspected without it.
  const dialogs = document.querySelector('[role="dialog"]')?.closest('.PortalRoot');
  const { axe } = window as unknown as AxeWindow;
  const { violations } = await axe.run(dialogs ?? document.body, options);
  return violations.flatMap(({ id, help, nodes }) => nodes.map(({ html }) => `${id} (${help}) ${html}`));
}

/** Collects what is wrong with the screens of a window, each with the name of the screen. */
export class ScreenInspector {
  static async create(page: Page): Promise<ScreenInspector> {
    page.setDefaultTimeout(TIMEOUT);
    const inspector = new ScreenInspector(page);
    page.on('pageerror', (error) => inspector._report(error.stack ?? error.message));
    page.on('console', (message) => {
      if (message.type() === 'error') inspector._report(`${message.text()} ${message.location().url}`);
    });
    page.on('request', (request) => {
      const { protocol, hostname } = new URL(request.url());
      const isLocal = !protocol.startsWith('http') || ['localhost', '127.0.0.1'].includes(hostname);
      if (!isLocal) inspector._report(`a request to ${request.url()}`);
    });
    await page.evaluate(AXE);
    await inspector._setTheme('light');
    return inspector;
  }

  readonly problems: string[] = [];
  private _screen = 'start';
  private _theme: 'light' | 'dark' = 'light';

  constructor(private readonly _page: Page) {}

  /** Waits until the screen shows `content`, and still notices errors. */
  async visit(screen: string, content: Locator): Promise<void> {
    this._screen = screen;
    await content.first().waitFor();
  }

  /** Visits the screen, waits until nothing is loading, and inspects everything that it shows in both themes. */
  async inspect(screen: string, content: Locator): Promise<void> {
    await this.visit(screen, content);
    const placeholders = this._page.locator('.LoadingSpinnerIcon, .Skeleton').filter({ visible: true });
    await expect.poll(() => placeholders.count(), { timeout: TIMEOUT }).toBe(0);
    const texts = await this._page.locator('body').innerText();
    const broken = texts.split('\n').find((line) => BROKEN_TEXT.test(line));
    if (broken) this._report(`the text "${broken}"`);
    await this._findViolations(false);
    await this._setTheme(this._theme === 'light' ? 'dark' : 'light');
    await this._findViolations(true);
  }

  private async _setTheme(theme: 'light' | 'dark'): Promise<void> {
    this._theme = theme;
    await this._page.emulateMedia({ colorScheme: theme });
    await this._page.locator(`.u-velmo-${theme}-theme`).first().waitFor({ state: 'attached' });
  }

  private async _findViolations(onlyColors: boolean): Promise<void> {
    for (const violation of await this._page.evaluate(findViolations, onlyColors)) {
      this._report(`${this._theme}: ${violation}`);
    }
  }

  private _report(problem: string): void {
    this.problems.push(`${this._screen}: ${problem}`);
  }
}
