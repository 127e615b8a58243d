import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** Disables Chromium's offers to save passwords, autofill forms and translate pages. */
const PREFERENCES = {
  credentials_enable_service: false,
  autofill: { profile_enabled: false, credit_card_enabled: false },
  translate: { enabled: false },
  // On Linux, only a frame that the window manager draws can be removed from a frameless window.
  browser: { custom_chrome_frame: false },
};

function isReadable(path: string): boolean {
  try {
    return typeof JSON.parse(readFileSync(path, 'utf8')) === 'object';
  } catch {
    return false;
  }
}

/**
 * Writes the preferences that have no command-line flag into a new profile. Also replaces a damaged file,
 * because Chromium would replace it with its own defaults.
 */
export function prepareProfile(profileFolder: string): void {
  const folder = join(profileFolder, 'Default');
  const path = join(folder, 'Preferences');
  if (isReadable(path)) return;
  if (existsSync(path)) console.log(`${path} was damaged and has been replaced with the defaults.`);
  mkdirSync(folder, { recursive: true });
  writeFileSync(path, JSON.stringify(PREFERENCES));
}
