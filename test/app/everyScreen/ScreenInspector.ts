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

const NORMAL_SIZE = { width: 1280, height: 800 };
/** A page enlarged to 200 % in a window of the normal size. */
const SMALL_SIZE = { width: 640, height: 400 };
/** Milliseconds in which panels close and texts wrap after the window has been resized. */
const RESIZE_TIMEOUT = 10_000;

/** Whatever lies on the view and has controls of its own. */
const LAYERS = '[role="dialog"], .DropdownMenu, .Drawer, .AppHeaderSearchPopover';
/** The controls that a small window must still show. */
const MAIN_CONTROLS = /^(Add Task|Add an item|Close|Continue|Create|More options|Save|Search)$/;

interface Controls {
  /** How many layers lie on the view. */
  depth: number;
  /** The names of the controls in the inspected layers. */
  names: string[];
  /** Which controls of the topmost layer something else covers or cuts off. */
  unreachable: string[];
}

/**
 * Inspects the controls in the topmost layer or, without one, in the view. If `depth` is less than the number of
 * layers, the names also include the controls below, down to that layer or, with 0, to the view. Runs in the page.
 */
async function inspectControls({ layers, depth }: { layers: string; depth?: number }): Promise<Controls> {
  const selector = 'a[href], button, input, select, textarea';
  const findTopmost = (control: Element) => {
    // A link can be broken into several lines.
    const { x, y, width, height } = control.getClientRects()[0] ?? new DOMRect(-1, -1);
    return document.elementFromPoint(x + width / 2, y + height / 2);
  };
  const isReachable = (control: HTMLElement, hit: Element | null) => {
    if (!hit || control.contains(hit) || hit.closest('label')?.contains(control)) return !!hit;
    // A row may have a button of its own size below its text, but not below another control.
    const row = control.parentElement;
    const isAsWideAsRow = !!row && control.offsetWidth >= row.clientWidth - 1;
    return isAsWideAsRow && row.contains(hit) && !hit.closest(selector);
  };
  const scopes = [document.querySelector('main') ?? document.body, ...document.querySelectorAll(layers)];
  const topmost = scopes.at(-1);
  const inspected = scopes.slice(Math.min(depth ?? Infinity, scopes.length - 1));
  const names: string[] = [];
  const unreachable: string[] = [];
  const controls = inspected.flatMap((scope) => [...scope.querySelectorAll<HTMLElement>(selector)]);
  for (const control of controls) {
    const isVisible = control.checkVisibility({ opacityProperty: true, visibilityProperty: true });
    // Only the current row of a list is in the tab order. The others look the same.
    const isTabStop = control.tabIndex >= 0 && !control.closest('[inert], [aria-hidden="true"]');
    if (!isVisible || !isTabStop) continue;
    const name = control.ariaLabel ?? (control.textContent.trim() || control.className);
    names.push(name);
    // The pointer passes through a control that is disabled.
    if (!topmost?.contains(control) || control.matches(':disabled')) continue;
    let hit = findTopmost(control);
    if (!isReachable(control, hit)) {
      control.scrollIntoView({ block: 'center', inline: 'center', behavior: 'instant' });
      hit = findTopmost(control);
    }
    if (!isReachable(control, hit)) {
      // Scrolling moves some elements only in the next frame.
      await new Promise(requestAnimationFrame);
      hit = findTopmost(control);
    }
    if (isReachable(control, hit)) continue;
    unreachable.push(hit ? `"${name}" is covered by ${hit.outerHTML.slice(0, 80)}` : `"${name}" is cut off`);
  }
  return { depth: scopes.length - 1, names, unreachable };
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
    // The screens are inspected at rest, so drawing their animations would only take processor time.
    await page.emulateMedia({ reducedMotion: 'reduce' });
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

  /**
   * Visits the screen, waits until nothing is loading, and inspects everything that it shows in both themes, with
   * high contrast and in a small window.
   */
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
    await this._page.emulateMedia({ forcedColors: 'active' });
    await this._findViolations(true);
    await this._inspectSmallWindow();
    await this._page.emulateMedia({ forcedColors: 'none' });
  }

  private async _inspectSmallWindow(): Promise<void> {
    const { depth, names } = await this._page.evaluate(inspectControls, { layers: LAYERS });
    const mainControls = new Set(names.filter((name) => MAIN_CONTROLS.test(name)));
    const findProblems = async () => {
      // What a small window shows in a dialog of its own may cover the rest of the view until it is closed.
      const small = await this._page.evaluate(inspectControls, { layers: LAYERS, depth });
      const missing = [...mainControls].filter((name) => !small.names.includes(name));
      return [...missing.map((name) => `"${name}" is missing`), ...small.unreachable];
    };
    await this._page.setViewportSize(SMALL_SIZE);
    let problems = await findProblems();
    const end = Date.now() + RESIZE_TIMEOUT;
    while (problems.length > 0 && Date.now() < end) problems = await findProblems();
    for (const problem of problems) this._report(`in a small window, ${problem}`);
    await this._page.setViewportSize(NORMAL_SIZE);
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
