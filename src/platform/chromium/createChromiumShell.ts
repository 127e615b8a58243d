import { ChromiumShell, type ChromiumShellOptions } from './ChromiumShell';

/** Starts Chromium at once; everything but the windows works before it is ready. */
export function createChromiumShell(options: ChromiumShellOptions): ChromiumShell {
  return new ChromiumShell(options);
}
