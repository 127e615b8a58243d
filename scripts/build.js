import { linkSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { isRunning } from './isRunning.js';

const root = join(import.meta.dirname, '..');
const stamp = join(root, 'dist/built.json');
const lock = join(root, 'dist/building');
const sources = ['src', 'config', 'package-lock.json'];

/** Names and times of all that goes into the build. */
function describeSources() {
  const paths = sources.flatMap((name) => {
    const path = join(root, name);
    if (!statSync(path).isDirectory()) return [path];
    return readdirSync(path, { recursive: true }).map((file) => join(path, file));
  });
  return paths
    .filter((path) => !/\.test\.tsx?$|\.gallery\.tsx$/.test(path))
    .map((path) => {
      const file = statSync(path);
      return file.isDirectory() ? path : `${path} ${file.size} ${file.mtimeMs}`;
    })
    .join('\n');
}

function readText(path) {
  try {
    return readFileSync(path, 'utf8');
  } catch {
    return undefined;
  }
}

/** One build at a time: each empties the folders that the other writes. */
async function takeLock() {
  mkdirSync(dirname(lock), { recursive: true });
  // Linked into place, so that the lock is never seen without its owner.
  const claim = `${lock}.${process.pid}`;
  writeFileSync(claim, String(process.pid));
  for (;;) {
    try {
      linkSync(claim, lock);
      rmSync(claim);
      return;
    } catch (error) {
      if (error.code !== 'EEXIST') throw error;
    }
    const owner = readText(lock);
    if (owner && !isRunning(Number(owner))) rmSync(lock, { force: true });
    else await wait(100);
  }
}

async function build() {
  const vite = await import('vite');
  const configs = ['vite.pages.ts', 'vite.bridge.ts', 'vite.node.ts'];
  const { NODE_ENV } = process.env;
  // Under a test runner's mode the pages would get React's slow build; afterwards tests would get the wrong one.
  process.env.NODE_ENV = 'production';
  try {
    await Promise.all(
      configs.map((name) => vite.build({ configFile: join(root, 'config', name), logLevel: 'warn' })),
    );
  } finally {
    if (NODE_ENV === undefined) delete process.env.NODE_ENV;
    else process.env.NODE_ENV = NODE_ENV;
  }
}

/** Builds the application when anything has changed since the last build. */
export async function buildWhenStale() {
  const description = describeSources();
  if (readText(stamp) === description) return;
  await takeLock();
  try {
    if (readText(stamp) === description) return;
    console.log('Building Velmo …');
    rmSync(stamp, { force: true });
    await build();
    writeFileSync(stamp, description);
  } finally {
    rmSync(lock, { force: true });
  }
}
