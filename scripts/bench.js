import { spawnSync } from 'node:child_process';
import { build } from 'vite';
import { prepare } from './prepare.js';

await prepare();
await build({
  configFile: 'vite.node.ts',
  logLevel: 'warn',
  build: { outDir: '.build/bench', ssr: 'bench/run.ts', rollupOptions: { input: 'bench/run.ts' } },
});
const { status } = spawnSync(
  process.execPath,
  ['--expose-gc', '.build/bench/run.js', ...process.argv.slice(2)],
  {
    stdio: 'inherit',
  },
);
process.exitCode = status ?? 1;
