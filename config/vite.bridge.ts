import { join } from 'node:path';
import { defineConfig } from 'vite';

/** Builds the script that the desktop shell injects into every page to create the bridge object. */
export default defineConfig({
  // Vite doesn't replace this variable in library mode, and pages have no `process`.
  define: { 'process.env.NODE_ENV': '"production"' },
  build: {
    outDir: 'dist/bridge',
    emptyOutDir: true,
    target: 'chrome140',
    lib: {
      entry: join(import.meta.dirname, '../src/bridge/index.ts'),
      formats: ['iife'],
      name: 'bridge',
      fileName: () => 'bridge.js',
    },
  },
});
