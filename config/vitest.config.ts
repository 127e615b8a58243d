import { readdirSync, readFileSync } from 'node:fs';
import { availableParallelism, totalmem } from 'node:os';
import { join } from 'node:path';
import react from '@vitejs/plugin-react';
import { playwright } from '@vitest/browser-playwright';
import { defineConfig, type TestProjectInlineConfiguration, type UserWorkspaceConfig } from 'vitest/config';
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
  Math.min(Math.floor(availableParallelism() / 2), Math.floor((totalmem() - RUNNER_MEMORY) / WORKER_MEMORY)),
);

const root = join(import.meta.dirname, '..');

/** The test files that replace modules, which the other files of their worker would then also get. */
const mockingFiles = ['src', 'test']
  .flatMap((folder) =>
    readdirSync(join(root, folder), { recursive: true }).map((path) =>
      `${folder}/${path}`.replaceAll('\\', '/'),
    ),
  )
  .filter(
    (path) => /\.test\.tsx?$/.test(path) && readFileSync(join(root, path), 'utf8').includes('vi.mock('),
  );

/**
 * Lets the test files with the given suffix share the modules of their worker, because importing them takes longer than
 * most tests. Those that replace modules form a second project, in which each file has its own.
 */
function shareModules(
  name: string,
  suffix: string,
  createProject: () => UserWorkspaceConfig,
): TestProjectInlineConfiguration[] {
  return [false, true].map((isolate) => {
    // Vitest writes into the options that it gets, so each project needs its own.
    const { test, ...options } = createProject();
    const exclude = test?.exclude ?? [];
    const files = isolate
      ? { name: `${name}-isolated`, include: mockingFiles.filter((path) => path.endsWith(suffix)), exclude }
      : { name, include: [`{src,test}/**/*${suffix}`], exclude: [...exclude, ...mockingFiles] };
    return { ...options, extends: true, test: { ...test, ...files, isolate } };
  });
}

leaveOwnDesktop();

export default defineConfig({
  root,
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
      ...shareModules('plain', '.test.ts', () => ({
        test: {
          environment: 'node',
          setupFiles: ['test/restoreGlobals.ts'],
          exclude: ['**/*.{app,desktop}.test.ts'],
        },
      })),
      ...shareModules('dom', '.test.tsx', () => ({
        test: {
          environment: 'happy-dom',
          setupFiles: [
            'test/restoreGlobals.ts',
            'test/pages/clearPage.ts',
            'test/pages/setPageQuery.ts',
            'test/pages/extendAsyncTimeout.ts',
          ],
          exclude: ['**/*.browser.test.tsx'],
        },
      })),
      ...shareModules('page', '.browser.test.tsx', () => ({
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
          setupFiles: [
            'test/restoreGlobals.ts',
            'test/pages/clearPage.ts',
            'test/pages/setPageQuery.ts',
            'test/pages/extendAsyncTimeout.ts',
            'test/pages/pinTestFrame.ts',
            'test/pages/markAmbiguousElements.ts',
            'test/pages/prepareInput.ts',
            'test/pages/resetPointer.ts',
            'test/pages/logInput.ts',
          ],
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
      })),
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
