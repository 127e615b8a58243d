import './requireNode.js';
import { spawn, spawnSync } from 'node:child_process';
import { once } from 'node:events';
import { existsSync, readFileSync, statfsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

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

function findInstalledChromium() {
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

function run(command, parameters) {
  const { status } = spawnSync(command, parameters, {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
  });
  return status === 0;
}

/** Does nothing unless this process runs as root on Debian. */
export function installDebianPackages(subject, packages) {
  if (process.getuid?.() !== 0 || !existsSync('/usr/bin/apt-get')) return;
  console.log(`Installing ${subject} …`);
  process.env.DEBIAN_FRONTEND = 'noninteractive';
  run('apt-get', ['update', '-qq']);
  run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...packages]);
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
  const stop = () => npm.kill();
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
