import { join } from 'node:path';
import { defineConfig } from 'vite';

/** The script that runs before a page's own and gives it the bridge object; the shell wraps it. */
export default defineConfig({
  // A library build leaves this to its users.
  define: { 'process.env.NODE_ENV': '"production"' },
  build: {
    outDir: 'dist/bridge',
    emptyOutDir: true,
    target: 'chrome140',
    lib: {
      entry: join(import.meta.dirname, 'src/bridge/index.ts'),
      formats: ['iife'],
      name: 'bridge',
      fileName: () => 'bridge.js',
    },
  },
});
