import { spawn } from 'node:child_process';
import { createHash } from 'node:crypto';
import { once } from 'node:events';
import { readdirSync, readFileSync } from 'node:fs';
import { createServer } from 'node:net';
import { join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { buildWhenStale, describeSources } from './build.js';
import { prepare } from './prepare.js';
import { onQuitSignal, stopChild } from './processes.js';

const root = join(import.meta.dirname, '..');

/** Polling behaves the same on every system and with every editor's way of saving, which `fs.watch` doesn't. */
const POLL_INTERVAL_MS = 300;

async function findFreePort() {
  const server = createServer().listen(0, '127.0.0.1');
  await once(server, 'listening');
  const { port } = server.address();
  await once(server.close(), 'close');
  return port;
}

/** Hashes the bundles that are read only at launch: the main process, the service and the bridge. */
function hashLaunchBundles() {
  const hash = createHash('sha256');
  for (const folder of ['dist/node', 'dist/bridge']) {
    for (const entry of readdirSync(join(root, folder), { recursive: true, withFileTypes: true })) {
      if (entry.isFile()) hash.update(readFileSync(join(entry.parentPath, entry.name)));
    }
  }
  return hash.digest('hex');
}

async function reloadPages(port) {
  const { WebSocket } = await import('ws');
  const targets = await (await fetch(`http://127.0.0.1:${port}/json/list`)).json();
  for (const { type, url, webSocketDebuggerUrl } of targets) {
    if (type !== 'page' || !url.startsWith('https://localhost/')) continue;
    const socket = new WebSocket(webSocketDebuggerUrl);
    await once(socket, 'open');
    // A reload that the page doesn't start itself is treated like closing the window.
    const params = { expression: 'location.reload()' };
    socket.send(JSON.stringify({ id: 1, method: 'Runtime.evaluate', params }));
    socket.close();
  }
}

await prepare();
const port = process.env.VELMO_DEVTOOLS_PORT || (await findFreePort());
let launcher;
let launchedBundles;
onQuitSignal(() => stopChild(launcher).then(() => process.exit()));

function launch() {
  launcher = spawn(process.execPath, [join(root, 'scripts/start.js')], {
    stdio: ['ignore', 'inherit', 'inherit', 'ipc'],
    env: {
      ...process.env,
      // Half-written code must not run on the developer's real tasks.
      VELMO_DATA_DIR: process.env.VELMO_DATA_DIR || join(root, '.build/dev-data'),
      VELMO_DEVTOOLS_PORT: String(port),
      // Each restart after a rebuild would otherwise run the update's installer.
      VELMO_UPDATE_FEED_URL: '',
    },
  });
}

async function applyChanges() {
  await buildWhenStale();
  const bundles = hashLaunchBundles();
  if (bundles === launchedBundles && launcher.connected) {
    await reloadPages(port);
    console.log('Reloaded');
    return;
  }
  await stopChild(launcher);
  launchedBundles = bundles;
  launch();
}

console.log(`Watching for changes. To inspect a window, add 127.0.0.1:${port} under chrome://inspect.`);
let appliedSources;
for (;;) {
  const sources = describeSources();
  if (sources !== appliedSources) {
    appliedSources = sources;
    await applyChanges().catch((error) => console.error(`${error.message}\nWaiting for the next change`));
  }
  await wait(POLL_INTERVAL_MS);
}
