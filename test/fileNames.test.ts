import { readdirSync } from 'node:fs';
import { join, sep } from 'node:path';
import { expect, test } from 'vitest';

const ROOT = join(import.meta.dirname, '..');
const FOLDERS = ['bench', 'config', 'docs', 'scripts', 'src', 'test'];

/**
 * Finds files and folders that an import can't tell apart on a case-insensitive disk, the default on macOS and
 * Windows. Imports omit the extension, so `./PageState` would resolve to `pageState.ts` before `PageState.tsx`.
 */
function findCaseClashes(paths: readonly string[]): string[][] {
  const spellings = new Map<string, Set<string>>();
  for (const path of paths) {
    const name = path.replace(/\.(tsx?|js)$/, '');
    const key = name.toLowerCase();
    spellings.set(key, (spellings.get(key) ?? new Set<string>()).add(name));
  }
  return [...spellings.values()].filter(({ size }) => size > 1).map((names) => [...names]);
}

test('no two paths differ only by letter case', () => {
  const paths = FOLDERS.flatMap((folder) =>
    readdirSync(join(ROOT, folder), { recursive: true, encoding: 'utf8' }).map(
      (path) => `${folder}/${path.replaceAll(sep, '/')}`,
    ),
  );
  expect(paths).toContain('test/fileNames.test.ts');
  expect(findCaseClashes(paths)).toEqual([]);
});

test.each([
  ['a/PageState.tsx', 'a/pageState.ts', 1],
  ['a/Row.css', 'a/row.css', 1],
  ['a/myDay', 'a/myday', 1],
  ['a/Row.tsx', 'a/Row.css', 0],
  ['a/Row.tsx', 'b/row.ts', 0],
])('%s and %s have %i clashes', (first, second, count) => {
  expect(findCaseClashes([first, second])).toHaveLength(count);
});
