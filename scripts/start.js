import { spawn } from 'node:child_process';
import { randomBytes } from 'node:crypto';
import { once } from 'node:events';
import { mkdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { homedir } from 'node:os';
import { join, resolve } from 'node:path';
import { buildWhenStale } from './build.js';
import { isRunning } from './isRunning.js';
import { findChromium, prepare } from './prepare.js';

const root = join(import.meta.dirname, '..');

/** With this code the application asks to be started anew, as it does on signing out. */
const RELAUNCH_EXIT_CODE = 75;

let application;
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP']) {
  // The application saves what it holds first, and this program ends with it.
  process.on(signal, () => (application ? application.kill(signal) : process.exit(1)));
}
// A program that has started this one with a channel works the application's desktop through it, and is never outlived.
process.on('message', (message) => application?.connected && application.send(message));
process.on('disconnect', () => process.exit());

/** The system's folder for a program's data, and the one for its settings. */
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

/** Made once for each user, outside the data folder: a copy of that folder alone opens no account. */
function readSecretKey(folder) {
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

const getNotePath = (dataFolder) => join(dataFolder, 'running.json');

/** That of an earlier start on this folder. After a kill its note stays, and its port may be another program's. */
async function findRunningService(dataFolder) {
  try {
    const { serviceOrigin, processId } = JSON.parse(readFileSync(getNotePath(dataFolder), 'utf8'));
    if (!isRunning(processId)) return undefined;
    const { ok } = await fetch(`${serviceOrigin}/ping`, { signal: AbortSignal.timeout(5000) });
    return ok ? serviceOrigin : undefined;
  } catch {
    return undefined;
  }
}

/** The children end by themselves when this process goes, however it goes: they watch their channel to it. */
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
  const note = getNotePath(dataFolder);
  writeFileSync(note, JSON.stringify({ serviceOrigin: message.origin, processId: process.pid }));
  process.on('exit', () => rmSync(note, { force: true }));
  return message.origin;
}

async function runApplication(environment) {
  application = startChild('main', environment);
  application.on('message', (message) => process.connected && process.send(message));
  const [code, signal] = await once(application, 'exit');
  if (signal === 'SIGKILL') console.error('Velmo was killed');
  return code === RELAUNCH_EXIT_CODE ? runApplication(environment) : (code ?? 1);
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
    environment.VELMO_SECRET_KEY = process.env.VELMO_SECRET_KEY || readSecretKey(folders.config);
  }

  console.log(`Velmo keeps its data in ${dataFolder}`);
  process.exit(await runApplication(environment));
}

start().catch((error) => {
  console.error(error.message);
  process.exit(1);
});
