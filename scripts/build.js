import './requireNode.js';
import { spawn } from 'node:child_process';
import { once } from 'node:events';
import { linkSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';
import { isRunning } from './processes.js';

const root = join(import.meta.dirname, '..');
const stamp = join(root, 'dist/built.json');
const lock = join(root, 'dist/building');
const sources = ['src', 'config', 'package-lock.json'];

/** `readdirSync` has an option for this, but it takes a tenth of a second longer, at every start of Velmo. */
function listFiles(folder) {
  return readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    // For thousands of files, `join` would take longer than reading the folders.
    const path = `${folder}/${entry.name}`;
    return entry.isDirectory() ? listFiles(path) : path;
  });
}

/** Lists the path, size and modification time of every build input; the text changes whenever one does. */
export function describeSources() {
  const paths = sources.flatMap((name) => {
    const path = join(root, name);
    return statSync(path).isDirectory() ? listFiles(path) : [path];
  });
  return paths
    .filter((path) => !/\.test\.tsx?$|\.gallery\.tsx$/.test(path))
    .map((path) => {
      // An editor's temporary file may have been deleted since the folder was listed.
      const file = statSync(path, { throwIfNoEntry: false });
      return file?.isFile() ? `${path} ${file.size} ${file.mtimeMs}` : path;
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

/** Allows one build at a time, because each build empties the output folders. */
async function takeLock() {
  mkdirSync(dirname(lock), { recursive: true });
  // The lock file is hard-linked into place, so that it never exists without its owner's process ID.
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

/** Runs in a process of its own, because the build tools would otherwise stay in memory for as long as Velmo runs. */
async function build() {
  const builder = spawn(process.execPath, [join(import.meta.dirname, 'runBuild.js')], {
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  const stop = () => builder.kill();
  process.on('exit', stop);
  const [code] = await once(builder, 'exit');
  process.off('exit', stop);
  if (code !== 0) throw new Error('Velmo could not be built: see the lines above');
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
