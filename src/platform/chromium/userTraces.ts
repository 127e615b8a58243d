import { existsSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

/** While the profile has this file, it is waiting for `removeUserTraces`. */
const REQUEST = 'Remove user traces';

/**
 * The parts of a Chromium profile that say nothing about the user: settings, compiled scripts and shaders. Pages keep
 * in `localStorage` only what the next user may see.
 */
const KEPT = new Set([
  'Preferences',
  'Secure Preferences',
  'Local Storage',
  'Code Cache',
  'GPUCache',
  'DawnGraphiteCache',
  'DawnWebGPUCache',
]);

/** Chromium can still store responses until it exits, and keeps what a page deletes from its database for a while. */
export function requestUserTracesRemoval(profileFolder: string): void {
  writeFileSync(join(profileFolder, REQUEST), '');
}

/** Does nothing unless it was requested. Call this while Chromium isn't running. */
export function removeUserTraces(profileFolder: string): void {
  const request = join(profileFolder, REQUEST);
  if (!existsSync(request)) return;
  const folder = join(profileFolder, 'Default');
  for (const name of readdirSync(folder)) {
    if (!KEPT.has(name)) rmSync(join(folder, name), { recursive: true, force: true, maxRetries: 5 });
  }
  rmSync(request);
}
