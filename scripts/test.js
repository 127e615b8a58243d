import { spawnSync } from 'node:child_process';
import { join } from 'node:path';
import { buildWhenStale } from './build.js';
import { prepare } from './prepare.js';
import { prepareRadicale } from './testCalDav.js';
import { prepareTestDesktop } from './testDesktop.js';

const root = join(import.meta.dirname, '..');

/** Runs a package's program with Node, which avoids the `.cmd` wrappers on Windows. Returns whether it passed. */
function run(title, program, ...parameters) {
  console.log(`\n${title}`);
  const { status } = spawnSync(process.execPath, [join(root, 'node_modules', program), ...parameters], {
    stdio: 'inherit',
  });
  return status === 0;
}

await prepare();
prepareTestDesktop();
prepareRadicale();
await buildWhenStale();

// Arguments select tests, as in `npm test -- TaskItem`; types and style are then not checked.
const filters = process.argv.slice(2);
const typeProjects = ['.', 'config/tsconfig.node.json', 'config/tsconfig.pages.json'];
const checks = [
  ['Types', 'typescript/bin/tsc', '--build', '--force', ...typeProjects],
  ['Style', '@biomejs/biome/bin/biome', 'check', '.'],
];
const tests = ['Tests', 'vitest/vitest.mjs', 'run', '--config', 'config/vitest.config.ts', ...filters];
const steps = filters.length > 0 ? [tests] : [...checks, tests];
// A failed step doesn't stop the others, so one run reports every problem.
const results = steps.map((step) => run(...step));
process.exitCode = results.every(Boolean) ? 0 : 1;
