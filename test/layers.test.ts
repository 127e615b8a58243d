import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join, relative, sep } from 'node:path';
import { expect, test } from 'vitest';

const source = join(import.meta.dirname, '../src');

/** Who may import whom, types included; every layer may also import itself. */
const allowed: Record<string, readonly string[]> = {
  base: [],
  model: ['base'],
  platform: ['base'],
  service: ['base'],
  i18n: ['model', 'base'],
  bridge: ['i18n', 'model', 'base'],
  main: ['bridge', 'i18n', 'model', 'base', 'platform'],
  pages: ['bridge', 'i18n', 'model', 'base'],
  renderer: ['pages', 'bridge'],
};

/** Only these features of the pages talk to the bridge. */
const bridgeUsers = ['data', 'auth', 'shell'];

function findImports(file: string): string[] {
  const text = readFileSync(file, 'utf8');
  return [...text.matchAll(/(?:\bfrom|\bimport)\s*\(?\s*(['"])(\.[^'"]*)\1/g)].map(([, , path]) =>
    relative(source, join(dirname(file), path as string)),
  );
}

const files = readdirSync(source, { recursive: true, encoding: 'utf8' }).filter((path) =>
  /\.tsx?$/.test(path),
);

function findFault(file: string, target: string): string | undefined {
  const [from = '', feature = ''] = file.split(sep);
  const [to = '', toFeature = ''] = target.split(sep);
  if (to === '..') return undefined;
  if (from !== to && !allowed[from]?.includes(to)) return `${from} may not import ${to}`;
  if (from !== 'pages') return undefined;
  if (to === 'bridge' && !bridgeUsers.includes(feature)) return `pages/${feature} may not talk to the bridge`;
  if (feature === 'kit' && to === 'pages' && toFeature !== 'kit') return 'the kit knows no features';
  if (feature !== 'shell' && to === 'pages' && toFeature === 'shell')
    return 'the shell stands above the features';
  return undefined;
}

test('layers import only what they may', () => {
  expect(files.length).toBeGreaterThan(0);
  const faults = files.flatMap((file) =>
    findImports(join(source, file)).flatMap((target) => {
      const fault = findFault(file, target);
      return fault ? [`${file}: ${fault} (${target})`] : [];
    }),
  );
  expect(faults).toEqual([]);
});

test.each([
  ['service/a.ts', 'model/b', 'service may not import model'],
  ['pages/boards/A.tsx', 'bridge/b', 'pages/boards may not talk to the bridge'],
  ['pages/kit/A.tsx', 'pages/boards/B', 'the kit knows no features'],
  ['pages/boards/A.tsx', 'pages/shell/B', 'the shell stands above the features'],
  ['pages/data/a.ts', 'bridge/b', undefined],
])('%s importing %s: %s', (file, target, fault) => {
  expect(findFault(file, target)).toBe(fault);
});
