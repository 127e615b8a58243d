import { existsSync, mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { delimiter, join } from 'node:path';
import type { ShellWindow, WindowOptions } from '../DesktopShell';
import type { ChromiumShellOptions } from './ChromiumShell';
import { createChromiumShell } from './createChromiumShell';

function findChromium(): string {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'];
  const folders = (process.env.PATH ?? '').split(delimiter);
  const found = names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
  const program = process.env.CHROMIUM_PATH ?? found;
  if (!program) throw new Error('No Chromium found: install it or set CHROMIUM_PATH');
  return program;
}

/** A shell on a headless Chromium and folders of its own, which go with it. Its bridge puts the channel on `window`. */
export function createTestShell(options: Partial<ChromiumShellOptions> = {}) {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-shell-'));
  let onExit: (code: number) => void = () => {};
  const exited = new Promise<number>((resolve) => {
    onExit = resolve;
  });
  const shell = createChromiumShell({
    program: findChromium(),
    profileFolder: join(folder, 'profile'),
    dataFolder: folder,
    platform: 'win32',
    bridge: 'Object.defineProperty(window, "channel", { value: channel });',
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
  return {
    shell,
    pages,
    /** Opens a window on a page of this text. */
    open(html: string, window: Partial<WindowOptions> = {}): Promise<ShellWindow> {
      const path = `/page-${pages.size}.html`;
      pages.set(path, html);
      return shell.createWindow({
        address: `https://localhost${path}`,
        title: 'Test',
        width: 800,
        height: 600,
        ...window,
      });
    },
    exited,
    async end(): Promise<void> {
      shell.app.quit();
      await exited;
      rmSync(folder, { recursive: true, force: true, maxRetries: 5 });
    },
  };
}
