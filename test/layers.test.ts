import { readdirSync, readFileSync } from 'node:fs';
import { join, posix, sep } from 'node:path';
import { expect, test } from 'vitest';

const SOURCE_FOLDER = join(import.meta.dirname, '../src');

/** The other layers that each layer may import, types included. */
const ALLOWED_LAYERS: Record<string, readonly string[]> = {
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

/** The folders of `pages` from top to bottom. Each may import only the ones after it. */
const PAGE_TIERS = ['shell', 'screens', 'widgets', 'navigation', 'data', 'auth', 'analytics', 'kit'];
const BRIDGE_USERS = ['shell', 'data', 'auth'];

/** Both paths are relative to `src` and use forward slashes. */
type Import = readonly [file: string, target: string];

function readImports(): Import[] {
  return readdirSync(SOURCE_FOLDER, { recursive: true, encoding: 'utf8' })
    .filter((path) => /\.tsx?$/.test(path))
    .flatMap((path) => {
      const file = path.replaceAll(sep, '/');
      const source = readFileSync(join(SOURCE_FOLDER, path), 'utf8');
      const matches = source.matchAll(/(?:\bfrom|\bimport)\s*\(?\s*(['"])(\.[^'"]*)\1/g);
      return Array.from(matches, (match): Import => [file, posix.join(posix.dirname(file), match[2] ?? '')]);
    });
}

const isTest = (file: string) => /\.test\.tsx?$/.test(file);

function findViolation([file, target]: Import): string | undefined {
  const [layer = '', tier = '', folder] = file.split('/');
  const [targetLayer = '', targetTier = '', targetFolder] = target.split('/');
  if (targetLayer === '..') {
    // Test helpers import every layer, so importing one would bypass all the other rules.
    return targetTier === 'test' && !isTest(file) ? 'only tests may import test helpers' : undefined;
  }
  if (layer !== targetLayer && !ALLOWED_LAYERS[layer]?.includes(targetLayer)) {
    return `${layer} may not import ${targetLayer}`;
  }
  if (layer !== 'pages') return undefined;
  if (!PAGE_TIERS.includes(tier)) return `pages/${tier} is not a tier`;
  if (targetLayer === 'bridge' && !BRIDGE_USERS.includes(tier)) return `${tier} may not import the bridge`;
  // A test may mount its subject inside a component of a higher tier.
  if (targetLayer !== 'pages' || isTest(file)) return undefined;
  if (PAGE_TIERS.indexOf(targetTier) < PAGE_TIERS.indexOf(tier))
    return `${tier} may not import ${targetTier}`;
  if (tier === 'screens' && targetTier === 'screens' && folder !== targetFolder) {
    return 'screens may not import each other';
  }
  return undefined;
}

/** Returns the first cycle between folders of `widgets`, as in `['a', 'b', 'a']`. */
function findWidgetCycle(imports: readonly Import[]): string[] | undefined {
  const getWidget = (path: string) => /^pages\/widgets\/([^/]+)\//.exec(path)?.[1];
  const dependencies = new Map<string, Set<string>>();
  for (const [file, target] of imports) {
    const from = getWidget(file);
    const to = getWidget(target);
    if (!from || !to || from === to || isTest(file)) continue;
    dependencies.set(from, (dependencies.get(from) ?? new Set<string>()).add(to));
  }

  const acyclic = new Set<string>();
  function search(widgets: Iterable<string>, path: readonly string[]): string[] | undefined {
    for (const widget of widgets) {
      if (path.includes(widget)) return [...path.slice(path.indexOf(widget)), widget];
      if (acyclic.has(widget)) continue;
      const cycle = search(dependencies.get(widget) ?? [], [...path, widget]);
      if (cycle) return cycle;
      acyclic.add(widget);
    }
    return undefined;
  }
  return search(dependencies.keys(), []);
}

const imports = readImports();

test('every import respects the layers and the tiers of the pages', () => {
  expect(imports.length).toBeGreaterThan(0);
  const violations = imports.flatMap((entry) => {
    const violation = findViolation(entry);
    return violation ? [`${entry[0]} imports ${entry[1]}: ${violation}`] : [];
  });
  expect(violations).toEqual([]);
});

test('the widget folders do not import each other in a cycle', () => {
  expect(findWidgetCycle(imports)).toBeUndefined();
});

test.each([
  ['service/a.ts', 'model/b', 'service may not import model'],
  ['pages/boards/A.tsx', 'base/b', 'pages/boards is not a tier'],
  ['pages/widgets/cards/A.tsx', 'bridge/b', 'widgets may not import the bridge'],
  ['pages/kit/A.tsx', 'pages/data/b', 'kit may not import data'],
  ['pages/widgets/cards/A.tsx', 'pages/screens/tasks/B', 'widgets may not import screens'],
  ['pages/screens/tasks/A.tsx', 'pages/screens/settings/B', 'screens may not import each other'],
  ['pages/screens/tasks/view/A.tsx', 'pages/screens/tasks/toolbar/B', undefined],
  ['pages/data/a.ts', 'bridge/b', undefined],
  ['pages/kit/A.tsx', '../test/pages/b', 'only tests may import test helpers'],
  ['pages/kit/A.test.tsx', '../test/pages/b', undefined],
])('%s importing %s: %s', (file, target, violation) => {
  expect(findViolation([file, target])).toBe(violation);
});

test.each([
  ['ab bc ac', undefined],
  ['ab ba', 'aba'],
  ['ab bc cd db', 'bcdb'],
])('widget imports %s have the cycle %s', (pairs, cycle) => {
  const widgetImports = pairs
    .split(' ')
    .map(([from, to]): Import => [`pages/widgets/${from}/A.tsx`, `pages/widgets/${to}/B`]);
  expect(findWidgetCycle(widgetImports)?.join('')).toBe(cycle);
});
