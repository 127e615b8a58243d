import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';
import type { Rectangle, Size } from '../DesktopShell';

type Preferences = { [name: string]: unknown };

/** A window is centred on the display unless its distances from the edges are given. */
interface WindowSize extends Size {
  fromRight?: number;
  fromBottom?: number;
}

/** The sizes of new windows, by their initial URL. */
export type WindowSizes = Readonly<Record<string, WindowSize>>;

/** Chromium otherwise draws a new window across most of the screen before the shell can resize it. */
function createWindowPlacements(sizes: WindowSizes, workArea: Rectangle): Preferences {
  return Object.fromEntries(
    Object.entries(sizes).map(([url, size]) => {
      const { host, pathname } = new URL(url);
      const width = Math.min(size.width, workArea.width);
      const height = Math.min(size.height, workArea.height);
      const [spaceX, spaceY] = [workArea.width - width, workArea.height - height];
      const { fromRight = Math.ceil(spaceX / 2), fromBottom = Math.ceil(spaceY / 2) } = size;
      const left = workArea.x + Math.max(0, spaceX - fromRight);
      const top = workArea.y + Math.max(0, spaceY - fromBottom);
      return [
        `${host}_${pathname}`,
        { left, top, right: left + width, bottom: top + height, maximized: false },
      ];
    }),
  );
}

/** Disables Chromium's offers to save passwords, autofill forms and translate pages. */
const DEFAULTS: Preferences = {
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
  translate: { enabled: false },
  // Chromium would print the page's URL on each sheet.
  printing: { print_header_footer: false },
  // On Linux, only a frame that the window manager draws can be removed from a frameless window.
  browser: { custom_chrome_frame: false },
};

function isGroup(value: unknown): value is Preferences {
  return typeof value === 'object' && value !== null && !Array.isArray(value);
}

function addMissing(preferences: Preferences, defaults: Preferences): Preferences {
  const result = { ...preferences };
  for (const [name, value] of Object.entries(defaults)) {
    const current = result[name];
    result[name] = isGroup(current) && isGroup(value) ? addMissing(current, value) : (current ?? value);
  }
  return result;
}

function read(path: string): Preferences | undefined {
  try {
    const value: unknown = JSON.parse(readFileSync(path, 'utf8'));
    return isGroup(value) ? value : undefined;
  } catch {
    return undefined;
  }
}

/**
 * Writes the preferences that have no command-line flag into the profile. Also replaces a damaged file, because Chromium
 * would replace it with its own defaults.
 */
export function prepareProfile(profileFolder: string, sizes: WindowSizes, workArea: Rectangle): void {
  const folder = join(profileFolder, 'Default');
  const path = join(folder, 'Preferences');
  const stored = read(path);
  if (!stored && existsSync(path))
    console.log(`${path} was damaged and has been replaced with the defaults.`);
  const placements = { browser: { app_window_placement: createWindowPlacements(sizes, workArea) } };
  // The stored preferences win over the defaults, but not over the placements.
  const preferences = addMissing(addMissing(placements, stored ?? {}), DEFAULTS);
  mkdirSync(folder, { recursive: true });
  writeFileSync(path, JSON.stringify(preferences));
}
