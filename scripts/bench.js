import { spawnSync } from 'node:child_process';
import { buildWhenStale } from './build.js';
import { prepare } from './prepare.js';
import { leaveOwnDesktop } from './testDesktop.js';

await prepare();
leaveOwnDesktop();
await buildWhenStale();
const { build } = await import('vite');
await build({
  configFile: 'config/vite.node.ts',
  logLevel: 'warn',
  // These packages load files relative to their own folders, so they can't be bundled.
  ssr: { external: ['playwright', 'vite'] },
  build: {
    outDir: '.build/bench',
    ssr: 'bench/run.ts',
    rollupOptions: { input: 'bench/run.ts', checks: { moduleLevelDirective: false } },
  },
});
const parameters = ['--expose-gc', '.build/bench/run.js', ...process.argv.slice(2)];
const { status } = spawnSync(process.execPath, parameters, { stdio: 'inherit' });
process.exitCode = status ?? 1;
