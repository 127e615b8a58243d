import { findProgram } from './findChromium.js';
import { installDebianPackages } from './installDebianPackages.js';

/** Returns the path of Radicale, the CalDAV server that the calendar tests start. */
export function findRadicale() {
  return process.platform === 'linux' ? findProgram('radicale') : undefined;
}

/** Installs Radicale. Without it, its tests are skipped, except in CI, where this exits. */
export function prepareRadicale() {
  if (!findRadicale()) installDebianPackages('a calendar server for the tests', ['radicale']);
  if (findRadicale()) return;
  const reason = 'they need Linux and the Debian package radicale';
  if (process.env.CI) {
    console.error(`The CalDAV tests cannot run: ${reason}`);
    process.exit(1);
  }
  console.log(`The CalDAV tests are skipped: ${reason}`);
}
