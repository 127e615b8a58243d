import { ChromiumShell, type ChromiumShellOptions } from './ChromiumShell';

/** Launches Chromium immediately. Everything except windows can be used before Chromium is ready. */
export function createChromiumShell(options: ChromiumShellOptions): ChromiumShell {
  return new ChromiumShell(options);
}
