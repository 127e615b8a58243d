import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { buildWhenStale } from './build.js';
import { prepare } from './prepare.js';

const root = join(import.meta.dirname, '..');

/** @returns {boolean} */
function run(title, program, ...parameters) {
  console.log(`\n${title}`);
  const { status } = spawnSync(process.execPath, [join(root, 'node_modules', program), ...parameters], {
    stdio: 'inherit',
  });
  return status === 0;
}

prepare();
await buildWhenStale();
// All of them run, so that one look shows everything that is wrong.
const results = [
  run('Types', 'typescript/bin/tsc'),
  run('Style', '@biomejs/biome/bin/biome', 'check', '.'),
  run('Tests', 'vitest/vitest.mjs', 'run', ...process.argv.slice(2)),
];
process.exitCode = results.every(Boolean) ? 0 : 1;
