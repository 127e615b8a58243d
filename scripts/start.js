import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { existsSync, mkdirSync, readFileSync, rmSync, statfsSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { dirname, join, resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { buildWhenStale } from './build.js';
import { findChromium } from './findChromium.js';
import { prepare } from './prepare.js';
import { isRunning, onQuitSignal, stopChild } from './processes.js';

const root = join(import.meta.dirname, '..');

/** The main process exits with this code to request a restart, for example after signing out. */
const RELAUNCH_EXIT_CODE = 75;

/** The delay before the service is restarted doubles with each failure, between these limits. */
const RESTART_DELAY_MS = { min: 500, max: 30_000 };

/** A start needs about this much for Chromium's profile and the databases. */
const LEAST_FREE_BYTES = 30_000_000;

const LOOPBACK_URL = /^https?:\/\/(127\.0\.0\.1|localhost|\[::1\])(:\d+)?\/?$/i;

let application;
let service;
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

function readRunFile(dataFolder) {
  const path = getRunFilePath(dataFolder);
  try {
    const { serviceOrigin, processId } = JSON.parse(readFileSync(path, 'utf8'));
    if (LOOPBACK_URL.test(serviceOrigin) && processId > 0) return { serviceOrigin, processId };
  } catch {
    if (!existsSync(path)) return undefined;
  }
  rmSync(path, { force: true, recursive: true });
  console.log(`${path} was damaged and has been removed. It holds no data.`);
  return undefined;
}

/**
 * Returns the origin of the service that another launch on this data folder is running. A killed launch leaves
 * its file behind, and another program may have taken the port since.
 */
async function findRunningService(dataFolder) {
  const run = readRunFile(dataFolder);
  if (!run || !isRunning(run.processId)) return undefined;
  try {
    const { ok } = await fetch(`${run.serviceOrigin}/ping`, { signal: AbortSignal.timeout(5000) });
    return ok ? run.serviceOrigin : undefined;
  } catch {
    return undefined;
  }
}

/** Velmo still starts on a full disk if it can, because the user may need to see the tasks. */
function warnIfDiskIsFull(dataFolder) {
  let folder = dataFolder;
  while (!existsSync(folder)) {
    // Windows has no such drive, which the main process reports.
    if (folder === dirname(folder)) return;
    folder = dirname(folder);
  }
  const { bavail, bsize } = statfsSync(folder);
  if (bavail * bsize >= LEAST_FREE_BYTES) return;
  console.error(
    `The disk of ${folder} is full. Free up 100 MB, or Velmo may not start or save your changes.`,
  );
}

/** The children exit when their IPC channel closes, so they don't outlive this process even if it is killed. */
function startChild(name, environment) {
  return spawn(process.execPath, [join(root, 'dist/node', `${name}.js`)], {
    stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    env: { ...process.env, ...environment },
  });
}

/** Resolves once the service listens or has failed to start. In the second case, `origin` is undefined. */
async function launchService(environment) {
  service = startChild('service', environment);
  const exited = once(service, 'exit');
  const [message] = await Promise.race([once(service, 'message'), exited]);
  return { origin: message?.origin, exited };
}

async function restartServiceOnExit(firstExit, environment) {
  let exited = firstExit;
  let delay = RESTART_DELAY_MS.min;
  for (;;) {
    await exited;
    await wait(delay);
    if (isQuitting) return;
    console.error('The local service has stopped and is being restarted');
    const launch = await launchService(environment);
    exited = launch.exited;
    delay = launch.origin ? RESTART_DELAY_MS.min : Math.min(delay * 2, RESTART_DELAY_MS.max);
  }
}

async function startService(dataFolder) {
  const { origin, exited } = await launchService({ VELMO_DATA_DIR: dataFolder });
  if (!origin) process.exit(1);
  console.log(`The local service runs at ${origin}`);
  const runFile = getRunFilePath(dataFolder);
  writeFileSync(runFile, JSON.stringify({ serviceOrigin: origin, processId: process.pid }));
  process.on('exit', () => rmSync(runFile, { force: true }));
  // The running application can't be told about another port.
  void restartServiceOnExit(exited, { VELMO_DATA_DIR: dataFolder, VELMO_SERVICE_PORT: new URL(origin).port });
  return origin;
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
  await prepare();
  await buildWhenStale();

  const folders = findUserFolders();
  const dataFolder = resolve(process.env.VELMO_DATA_DIR || folders.data);
  warnIfDiskIsFull(dataFolder);
  const environment = { VELMO_DATA_DIR: dataFolder, CHROMIUM_PATH: findChromium() };
  const { DISPLAY, WAYLAND_DISPLAY, VELMO_HEADLESS } = process.env;
  if (
    process.platform === 'linux' &&
    !DISPLAY &&
    !WAYLAND_DISPLAY &&
    ['', '0'].includes(VELMO_HEADLESS ?? '')
  ) {
    console.log(
      'There is no display, so Velmo runs without a window. To see it, start it on a desktop or set DISPLAY.',
    );
    environment.VELMO_HEADLESS = '1';
  }

  environment.VELMO_SERVICE_URL =
    process.env.VELMO_SERVICE_URL ||
    (await findRunningService(dataFolder)) ||
    (await startService(dataFolder));
  // A key in a file is only good enough for the sign-in to a service whose data is on this computer anyway.
  if (LOOPBACK_URL.test(environment.VELMO_SERVICE_URL)) {
    environment.VELMO_SECRET_KEY = process.env.VELMO_SECRET_KEY || readOrCreateSecretKey(folders.config);
  }

  console.log(`Velmo keeps its data in ${dataFolder}`);
  const code = await runApplication(environment);
  isQuitting = true;
  await stopChild(service);
  process.exit(code);
}

start().catch((error) => {
  console.error(error.code === 'ENOSPC' ? 'Velmo needs free space on the disk to start.' : error.message);
  process.exit(1);
});
