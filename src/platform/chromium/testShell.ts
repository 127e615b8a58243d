/*
 * Runs a real headless Chromium for tests, with pages served from a map in memory. A small bridge
 * in each page answers "evaluate" messages and announces that the page has loaded, and the helpers
 * here wait for those messages by window. `end` must be called last, because it quits the shell
 * and deletes the temporary folder.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { findChromium } from '../../../scripts/findChromium.js';
import type { ShellWindow, WindowOptions } from '../DesktopShell';
import type { ChromiumShell, ChromiumShellOptions } from './ChromiumShell';
import { createChromiumShell } from './createChromiumShell';

/**
 * The indirect `eval` runs the source in the global scope, out of reach of the bridge's own
 * variables. Its result is awaited, so an expression may also yield a promise.
 */
const bridge = `
  Object.defineProperty(window, 'channel', { value: channel });
  channel.on('evaluate', async (id, source) => {
    try {
      channel.send('evaluated', id, await (0, eval)(source));
    } catch (error) {
      channel.send('evaluated', id, String(error));
    }
  });
  addEventListener('DOMContentLoaded', () => channel.send('opened'));`;

export interface TestShell {
  shell: ChromiumShell;
  dataFolder: string;
  /** The HTML to serve, by path. */
  pages: Map<string, string>;
  /** Opens a window with the given HTML and waits for the page to load. */
  open(html: string, options?: Partial<WindowOptions>): Promise<ShellWindow>;
  waitForPage(window: ShellWindow): Promise<void>;
  /**
   * Evaluates an expression in the page. Resolves with its value, or with the error as a string if it throws.
   */
  evaluate(window: ShellWindow, expression: string): Promise<unknown>;
  exited: Promise<number>;
  end(): Promise<void>;
}

/** Creates a shell with headless Chromium and a temporary data folder. Its pages get a global `channel`. */
export function createTestShell(options: Partial<ChromiumShellOptions> = {}): TestShell {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-shell-'));
  // Replaced at once, because a promise runs its executor synchronously. The shell below therefore
  // receives the function that resolves `exited`.
  let onExit: (code: number) => void = () => {};
  const exited = new Promise<number>((resolve) => {
    onExit = resolve;
  });
  const shell = createChromiumShell({
    program: findChromium(),
    profileFolder: join(folder, 'profile'),
    dataFolder: folder,
    platform: 'win32',
    bridge,
    isHeadless: true,
    exit: onExit,
    ...options,
  });
  const pages = new Map<string, string>();
  shell.pages.serve(async ({ url }) => {
    const body = pages.get(new URL(url).pathname);
    return {
      status: body === undefined ? 404 : 200,
      headers: { 'content-type': 'text/html' },
      body: body ?? '',
    };
  });

  // Ignores messages from other windows and those whose first argument doesn't match, then stops
  // listening and resolves to the second argument.
  const waitForMessage = (window: ShellWindow, message: string, matches: (first: unknown) => boolean) =>
    new Promise<unknown>((resolve) => {
      const release = shell.messages.onSend(message, (sender, first, second) => {
        if (sender !== window || !matches(first)) return;
        release();
        resolve(second);
      });
    });
  const waitForPage = async (window: ShellWindow) => {
    await waitForMessage(window, 'opened', () => true);
  };
  let evaluations = 0;

  return {
    shell,
    dataFolder: folder,
    pages,
    exited,
    waitForPage,
    async open(html, windowOptions) {
      // The map grows with each page, so the paths differ: /page-0.html, then /page-1.html.
      const path = `/page-${pages.size}.html`;
      pages.set(path, html);
      const url = `https://localhost${path}`;
      const window = await shell.createWindow({
        url,
        title: 'Test',
        width: 800,
        height: 600,
        ...windowOptions,
      });
      await waitForPage(window);
      return window;
    },
    evaluate(window, expression) {
      const id = ++evaluations;
      // Listens before sending, so that the answer cannot be missed. The number tells apart
      // evaluations that overlap.
      const value = waitForMessage(window, 'evaluated', (first) => first === id);
      window.send('evaluate', id, expression);
      return value;
    },
    async end() {
      shell.app.quit();
      // Chromium uses files in this folder until it has exited, so the folder is deleted only
      // afterwards.
      await exited;
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
