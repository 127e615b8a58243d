import { readdirSync } from 'node:fs';
import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { defineConfig } from 'vite';
import { momentAlias } from './vite.shared.ts';

/** The component gallery is for developers: its own server shows it. */
const entries = readdirSync(join(import.meta.dirname, 'src/renderer')).filter(
  (name) => name.endsWith('.html') && name !== 'kit.html',
);

/** The page files: one HTML document for each window. */
export default defineConfig({
  root: join(import.meta.dirname, 'src'),
  plugins: [react()],
  resolve: { alias: momentAlias },
  build: {
    outDir: '../dist/pages',
    emptyOutDir: true,
    target: 'chrome140',
    manifest: true,
    // Flags would otherwise all stand inside one stylesheet.
    assetsInlineLimit: 0,
    // In kB: the list of all emojis, loaded with the first picker, is larger than the usual limit.
    chunkSizeWarningLimit: 600,
    rollupOptions: { input: entries.map((name) => join(import.meta.dirname, 'src/renderer', name)) },
  },
});
