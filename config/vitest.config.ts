import { availableParallelism, totalmem } from 'node:os';
import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig } from 'vitest/config';
import { findChromium } from '../scripts/findChromium.js';
import { leaveOwnDesktop, listMissingDesktopPackages } from '../scripts/testDesktop.js';
import { cacheTestModules } from './cacheTestModules.ts';
import { LongestFirstSequencer } from './LongestFirstSequencer.ts';
import { momentAlias } from './momentAlias.ts';

/** In bytes: what the test runner needs, and what a running application and a browser test need together. */
const RUNNER_MEMORY = 2e9;
const WORKER_MEMORY = 1e9;

/**
 * Browser tests have as many workers of their own, which run beside these. Together they keep all cores busy, although
 * most tests wait from time to time.
 */
const maxWorkers = Math.max(
  1,
  Math.min(
    Math.floor(availableParallelism() * 0.65),
    Math.floor((totalmem() - RUNNER_MEMORY) / WORKER_MEMORY),
  ),
);

leaveOwnDesktop();

export default defineConfig({
  root: join(import.meta.dirname, '..'),
  plugins: [react()],
  resolve: { alias: momentAlias },
  test: {
    // The timeouts only catch hanging tests; they are generous so that a slow machine doesn't fail any.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    maxWorkers,
    sequence: { sequencer: LongestFirstSequencer },
    expect: { poll: { timeout: 90_000 } },
    projects: [
      {
        extends: true,
        test: {
          name: 'plain',
          environment: 'node',
          include: ['{src,test}/**/*.test.ts'],
          exclude: ['**/*.{app,desktop}.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'dom',
          environment: 'happy-dom',
          setupFiles: ['test/pages/setPageQuery.ts', 'test/pages/extendAsyncTimeout.ts'],
          include: ['{src,test}/**/*.test.tsx'],
          exclude: ['**/*.browser.test.tsx'],
        },
      },
      {
        extends: true,
        plugins: [cacheTestModules()],
        // Vite reloads the page when it discovers a package that isn't listed here, which fails the running test.
        optimizeDeps: {
          include: [
            'react',
            'react/jsx-runtime',
            'react/jsx-dev-runtime',
            'react-dom',
            'react-dom/client',
            'react-dom/server',
            '@testing-library/react',
            '@base-ui/react',
            '@dnd-kit/core',
            '@dnd-kit/sortable',
            '@dnd-kit/utilities',
            '@floating-ui/react-dom',
            '@lexical/react/LexicalComposer',
            '@lexical/react/LexicalComposerContext',
            '@lexical/react/LexicalContentEditable',
            '@lexical/react/LexicalErrorBoundary',
            '@lexical/react/LexicalHistoryPlugin',
            '@lexical/react/LexicalOnChangePlugin',
            '@lexical/react/LexicalPlainTextPlugin',
            '@tanstack/react-virtual',
            'axe-core',
            'color2k',
            'date-fns',
            'es-toolkit',
            'immer',
            'intl-messageformat',
            'jotai',
            'jotai-family',
            'lexical',
            'lucide-react',
            'moment',
            'papaparse',
            'react-router',
            'tinyld',
            'write-excel-file/browser',
          ],
        },
        test: {
          name: 'page',
          setupFiles: [
            'test/pages/setPageQuery.ts',
            'test/pages/extendAsyncTimeout.ts',
            'test/pages/pinTestFrame.ts',
            'test/pages/markAmbiguousElements.ts',
            'test/pages/resetPointer.ts',
          ],
          include: ['{src,test}/**/*.browser.test.tsx'],
          browser: {
            enabled: true,
            headless: true,
            screenshotFailures: false,
            viewport: { width: 1280, height: 800 },
            provider: playwright({ launchOptions: { executablePath: findChromium() } }),
            instances: [{ browser: 'chromium' }],
            commands: { movePointerAway: ({ page }) => page.mouse.move(-1, -1) },
          },
        },
      },
      {
        extends: true,
        test: {
          name: 'app',
          // The files share a worker's modules, because importing the service takes seconds.
          isolate: false,
          testTimeout: 480_000,
          environment: 'node',
          include: ['test/**/*.app.test.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'desktop',
          testTimeout: 480_000,
          environment: 'node',
          include: listMissingDesktopPackages().length === 0 ? ['test/**/*.desktop.test.ts'] : [],
        },
      },
    ],
  },
});
