/*
 * Tests the list of first-screen files with a small hand-written build manifest, and checks that
 * the module names used as manifest keys belong to real source files.
 */
import { existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test } from 'vitest';
import { FRAME_MODULE, findFirstScreenFiles, ROUTE_MODULES } from './findFirstScreenFiles';

const TASKS = ROUTE_MODULES['/tasks/all'] as string;

test('lists the files of the frame and of the screen that the page opens on', async () => {
  const folder = mkdtempSync(join(tmpdir(), 'velmo-pages-'));
  onTestFinished(() => rmSync(folder, { recursive: true }));
  mkdirSync(join(folder, '.vite'));
  // The frame and the shared chunk import each other, so the search ends only if it skips modules
  // that it has already visited.
  const manifest = {
    [FRAME_MODULE]: { file: 'frame.js', css: ['frame.css'], imports: ['_shared.js'] },
    [TASKS]: { file: 'tasks.js', imports: [FRAME_MODULE, '_shared.js'] },
    '_shared.js': { file: 'shared.js', imports: [FRAME_MODULE] },
  };
  writeFileSync(join(folder, '.vite/manifest.json'), JSON.stringify(manifest));

  // Imports come before the module that needs them, so the shared script is first. Unknown and
  // null paths add nothing to the frame's files.
  const frame = ['shared.js', 'frame.js', 'frame.css'];
  expect(await findFirstScreenFiles(folder, '/tasks/all')).toEqual([...frame, 'tasks.js']);
  expect(await findFirstScreenFiles(folder, '/elsewhere')).toEqual(frame);
  expect(await findFirstScreenFiles(folder, null)).toEqual(frame);
});

test('names modules that exist', () => {
  // The paths are relative to the working directory, so the tests must run from the folder that
  // contains src.
  const missing = [FRAME_MODULE, ...Object.values(ROUTE_MODULES)].filter(
    (name) => !existsSync(`src/${name}`),
  );
  expect(missing).toEqual([]);
});
