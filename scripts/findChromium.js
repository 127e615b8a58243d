import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

/** On Windows and macOS browsers aren't on the PATH. */
function listUsualPlaces() {
  if (process.platform === 'darwin') {
    const names = ['Chromium', 'Google Chrome', 'Microsoft Edge'];
    return names.map((name) => `/Applications/${name}.app/Contents/MacOS/${name}`);
  }
  if (process.platform !== 'win32') return [];
  const folders = ['LOCALAPPDATA', 'ProgramFiles', 'ProgramFiles(x86)'].flatMap(
    (name) => process.env[name] ?? [],
  );
  return [
    'Chromium/Application/chrome.exe',
    'Google/Chrome/Application/chrome.exe',
    'Microsoft/Edge/Application/msedge.exe',
  ].flatMap((path) => folders.map((folder) => join(folder, path)));
}

/** Returns the path of the first of these programs that is on the PATH. */
export function findProgram(...names) {
  const folders = (process.env.PATH ?? '').split(delimiter);
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(existsSync);
}

export function findInstalledChromium() {
  const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'microsoft-edge'];
  return findProgram(...names) ?? listUsualPlaces().find(existsSync);
}

/** Returns CHROMIUM_PATH if it is set, otherwise the first Chromium-based browser found. */
export function findChromium() {
  const { CHROMIUM_PATH } = process.env;
  if (CHROMIUM_PATH && !existsSync(CHROMIUM_PATH)) {
    throw new Error(`CHROMIUM_PATH is the path of the browser's program, and there is no "${CHROMIUM_PATH}"`);
  }
  const program = CHROMIUM_PATH || findInstalledChromium();
  if (program) return program;
  const command = existsSync('/usr/bin/apt-get') ? ' with "sudo apt-get install chromium"' : '';
  throw new Error(
    `Velmo needs Chromium 140 or newer: install it${command}, or set CHROMIUM_PATH to its program`,
  );
}
