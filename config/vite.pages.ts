import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { createCodeSplitting } from './codeSplitting.ts';
import { momentAlias } from './momentAlias.ts';

/** The component gallery isn't shipped; `npm run kit` serves it. */
const entries = readdirSync(join(import.meta.dirname, '../src/renderer')).filter(
  (name) => name.endsWith('.html') && name !== 'kit.html',
);

/** Builds the pages: one HTML document for each window. */
export default defineConfig({
  root: join(import.meta.dirname, '../src'),
  // These files keep their paths: third parties redirect to them, and a service worker serves only its own folder.
  publicDir: 'renderer/public',
  plugins: [react()],
  resolve: { alias: momentAlias },
  build: {
    outDir: '../dist/pages',
    emptyOutDir: true,
    target: 'chrome140',
    manifest: true,
    modulePreload: {
      polyfill: false,
      // A module loaded on demand imports its scripts itself, which takes no longer. Listing them in every script that
      // loads such a module would add 16 kB to the first screen.
      resolveDependencies: (_file, dependencies, { hostType }) => (hostType === 'html' ? dependencies : []),
    },
    // Otherwise every country flag is inlined into one 400 kB stylesheet.
    assetsInlineLimit: 0,
    // In kB. The emoji list, which the picker loads lazily, exceeds the default limit.
    chunkSizeWarningLimit: 600,
    rolldownOptions: {
      input: entries.map((name) => join(import.meta.dirname, '../src/renderer', name)),
      output: { codeSplitting: createCodeSplitting() },
    },
  },
});
