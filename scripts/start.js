import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { buildWhenStale } from './build.js';
import { findChromium, prepare } from './prepare.js';
import { isRunning, onQuitSignal, stopChild } from './processes.js';

const root = join(import.meta.dirname, '..');

/** The main process exits with this code to request a restart, for example after signing out. */
const RELAUNCH_EXIT_CODE = 75;

let application;
let isQuitting = false;

/** This script keeps the service running until the application has saved its data and exited. */
function quit() {
  isQuitting = true;
  if (application) void stopChild(application);
  else process.exit(1);
}

onQuitSignal(quit);
process.on('disconnect', quit);
// The channel may have closed while this script's imports were loading, before there was a listener.
if (process.send && !process.connected) quit();
// Tests drive the tray and the menus with messages, which this script relays in both directions.
process.on('message', (message) => application?.connected && application.send(message));

function findUserFolders() {
  const { APPDATA, XDG_CONFIG_HOME, XDG_DATA_HOME } = process.env;
  const home = homedir();
  if (process.platform === 'win32') {
    const base = APPDATA ?? join(home, 'AppData/Roaming');
    return { data: join(base, 'Velmo'), config: join(base, 'Velmo Key') };
  }
  if (process.platform === 'darwin') {
    const base = join(home, 'Library/Application Support');
    return { data: join(base, 'Velmo'), config: join(base, 'Velmo Key') };
  }
  return {
    data: join(XDG_DATA_HOME ?? join(home, '.local/share'), 'velmo'),
    config: join(XDG_CONFIG_HOME ?? join(home, '.config'), 'velmo'),
  };
}

/** Creates the key on first use. It is kept outside the data folder, so a copy of that folder can't sign in. */
function readOrCreateSecretKey(folder) {
  const path = join(folder, 'secret-key');
  try {
    return readFileSync(path, 'utf8');
  } catch {
    const key = randomBytes(32).toString('hex');
    mkdirSync(folder, { recursive: true, mode: 0o700 });
    writeFileSync(path, key, { mode: 0o600 });
    return key;
  }
}

const getRunFilePath = (dataFolder) => join(dataFolder, 'running.json');

/**
 * Returns the origin of the service that another launch on this data folder is running. A killed launch leaves
 * its file behind, and another program may have taken the port since.
 */
async function findRunningService(dataFolder) {
  try {
    const { serviceOrigin, processId } = JSON.parse(readFileSync(getRunFilePath(dataFolder), 'utf8'));
    if (!isRunning(processId)) return undefined;
    const { ok } = await fetch(`${serviceOrigin}/ping`, { signal: AbortSignal.timeout(5000) });
    return ok ? serviceOrigin : undefined;
  } catch {
    return undefined;
  }
}

/** The children exit when their IPC channel closes, so they don't outlive this process even if it is killed. */
function startChild(name, environment) {
  return spawn(process.execPath, [join(root, 'dist/node', `${name}.js`)], {
    stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    env: { ...process.env, ...environment },
  });
}

async function startService(dataFolder) {
  const child = startChild('service', { VELMO_DATA_DIR: dataFolder });
  const [message] = await Promise.race([once(child, 'message'), once(child, 'exit')]);
  if (!message?.origin) process.exit(1);
  console.log(`The local service runs at ${message.origin}`);
  const runFile = getRunFilePath(dataFolder);
  writeFileSync(runFile, JSON.stringify({ serviceOrigin: message.origin, processId: process.pid }));
  process.on('exit', () => rmSync(runFile, { force: true }));
  return message.origin;
}

async function runApplication(environment) {
  application = startChild('main', environment);
  application.on('message', (message) => process.connected && process.send(message));
  const [code, signal] = await once(application, 'exit');
  if (signal === 'SIGKILL') console.error('Velmo was killed');
  if (code !== RELAUNCH_EXIT_CODE) return code ?? 1;
  return isQuitting ? 0 : runApplication(environment);
}

async function start() {
  prepare();
  await buildWhenStale();

  const folders = findUserFolders();
  const dataFolder = resolve(process.env.VELMO_DATA_DIR || folders.data);
  const environment = { VELMO_DATA_DIR: dataFolder, CHROMIUM_PATH: findChromium() };
  const { DISPLAY, WAYLAND_DISPLAY, VELMO_HEADLESS } = process.env;
  if (
    process.platform === 'linux' &&
    !DISPLAY &&
    !WAYLAND_DISPLAY &&
    ['', '0'].includes(VELMO_HEADLESS ?? '')
  ) {
    console.log('There is no display: Velmo runs without a visible window');
    environment.VELMO_HEADLESS = '1';
  }

  if (!process.env.VELMO_SERVICE_URL) {
    environment.VELMO_SERVICE_URL =
      (await findRunningService(dataFolder)) ?? (await startService(dataFolder));
    environment.VELMO_SECRET_KEY = process.env.VELMO_SECRET_KEY || readOrCreateSecretKey(folders.config);
  }

  console.log(`Velmo keeps its data in ${dataFolder}`);
  process.exit(await runApplication(environment));
}

start().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
