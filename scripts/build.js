import { readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { join } from 'node:path';

const root = join(import.meta.dirname, '..');
const stamp = join(root, 'dist/built.json');
const sources = [
  'src',
  'package-lock.json',
  'vite.shared.ts',
  'vite.pages.ts',
  'vite.bridge.ts',
  'vite.node.ts',
];

/** Names and times of all that goes into the build. */
function describeSources() {
  const entries = sources.flatMap((name) => {
    const path = join(root, name);
    if (!statSync(path).isDirectory()) return [path];
    return readdirSync(path, { recursive: true }).map((file) => join(path, file));
  });
  return entries
    .filter((path) => !/\.test\.tsx?$|\.gallery\.tsx$/.test(path))
    .map((path) => {
      const { size, mtimeMs } = statSync(path);
      return `${path} ${statSync(path).isDirectory() ? '' : `${size} ${mtimeMs}`}`;
    })
    .join('\n');
}

function readStamp() {
  try {
    return readFileSync(stamp, 'utf8');
  } catch {
    return undefined;
  }
}

/** Builds the application when anything has changed since the last build. */
export async function buildWhenStale() {
  const description = describeSources();
  if (readStamp() === description) return;
  console.log('Building Velmo …');
  rmSync(stamp, { force: true });
  const { build } = await import('vite');
  const configs = ['vite.pages.ts', 'vite.bridge.ts', 'vite.node.ts'];
  const { NODE_ENV } = process.env;
  await Promise.all(configs.map((name) => build({ configFile: join(root, name), logLevel: 'warn' })));
  // The builds set it, and what this process starts next would take itself for a built page.
  if (NODE_ENV === undefined) delete process.env.NODE_ENV;
  else process.env.NODE_ENV = NODE_ENV;
  writeFileSync(stamp, description);
}
