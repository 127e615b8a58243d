import './requireNode.js';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync, statfsSync } from 'node:fs';
import { join } from 'node:path';
import { findChromium, findInstalledChromium } from './findChromium.js';
import { installDebianPackages } from './installDebianPackages.js';

const root = join(import.meta.dirname, '..');

/** The lock file that npm leaves in node_modules lists what is installed. */
function hasPackages() {
  const installed = join(root, 'node_modules/.package-lock.json');
  if (!existsSync(installed)) return false;
  const { packages } = JSON.parse(readFileSync(installed, 'utf8'));
  const wanted = JSON.parse(readFileSync(join(root, 'package-lock.json'), 'utf8')).packages;
  return Object.entries(wanted).every(
    ([path, { version, optional }]) => !path || optional || packages[path]?.version === version,
  );
}

/** The packages and the built application, in megabytes. */
const NEEDED_SPACE = 500;

/** Prints a dot every two seconds, and leaves the process able to react to Ctrl+C. */
async function installPackages() {
  const { bavail, bsize } = statfsSync(root);
  // npm doesn't end when the disk is full.
  if (bavail * bsize < NEEDED_SPACE * 1_000_000) {
    throw new Error(`The disk of ${root} is too full: free up ${NEEDED_SPACE} MB and start Velmo again`);
  }
  process.stdout.write('Installing packages, which takes about a minute ');
  const timer = setInterval(() => process.stdout.write('.'), 2000);
  // With NODE_ENV=production npm would skip the development dependencies, which the build needs.
  const parameters = ['ci', '--include=dev', '--no-audit', '--no-fund', '--no-progress', '--loglevel=error'];
  const npm = spawn('npm', parameters, {
    cwd: root,
    stdio: ['ignore', 'ignore', 'pipe'],
    shell: process.platform === 'win32',
  });
  // At any other signal npm first finishes what it is doing, and would disturb the next start's installation.
  const stop = () => npm.kill('SIGKILL');
  process.on('exit', stop);
  let errors = '';
  npm.stderr.on('data', (text) => {
    errors += text;
  });
  const [code] = await once(npm, 'close');
  process.off('exit', stop);
  clearInterval(timer);
  process.stdout.write('\n');
  if (code === 0) return;
  throw new Error(`${errors}The packages could not be installed: see the lines above`);
}

/** Installs missing packages and, on Debian, the browser. On failure it prints the reason and exits. */
export async function prepare() {
  process.chdir(root);
  try {
    // The browser comes first, because only the user can install it on most systems.
    if (!process.env.CHROMIUM_PATH && !findInstalledChromium()) {
      // Without an emoji font, Chromium draws the emoji in titles and list names as empty boxes.
      installDebianPackages('Chromium', ['chromium', 'fonts-noto-color-emoji']);
    }
    findChromium();
    if (!hasPackages()) await installPackages();
  } catch (error) {
    console.error(error.message);
    process.exit(1);
  }
}
