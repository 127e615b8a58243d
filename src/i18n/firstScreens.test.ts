import { existsSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';
import { escapeRegExp } from 'es-toolkit';
import { parseSync } from 'vite';
import { expect, test } from 'vitest';
import { firstScreensLocale } from './catalogs/firstScreensLocale';
import { noTranslate } from './catalogs/noTranslate';
import { localStrings } from './locale/localStrings';

const ALL_TEXTS = 'src/i18n/locale/localStrings.ts';
const laterIds = Object.keys(localStrings).filter((id) => !(id in firstScreensLocale || id in noTranslate));

/** A node of a syntax tree, with the properties that are used here. */
interface Node {
  readonly type: string;
  readonly name?: string;
  readonly value?: unknown;
  readonly source?: Node | null;
  readonly importKind?: string;
  readonly exportKind?: string;
  readonly callee?: Node;
  readonly arguments?: readonly Node[];
  readonly key?: Node;
  readonly properties?: readonly Node[];
  readonly quasis?: readonly { readonly value: { readonly raw: string } }[];
}

interface Module {
  /** The relative paths of the imports that don't wait for all texts. */
  readonly imports: readonly string[];
  /** The string literals and the templates, which have `*` in place of each expression. */
  readonly strings: readonly string[];
}

function isNode(value: unknown): value is Node {
  return typeof value === 'object' && value !== null && 'type' in value;
}

function isOnFirstScreen(options: Node | undefined): boolean {
  return !!options?.properties?.some(({ key }) => key?.name === 'isOnFirstScreen');
}

/** Whether the imports in `node` wait for all texts, as those of a `LazyModule` and of a screen's routes do. */
function waitsForTexts(node: Node, parent: Node): boolean {
  if (node.type === 'NewExpression' && node.callee?.name === 'LazyModule') {
    return !isOnFirstScreen(node.arguments?.[1]);
  }
  if (node.type === 'ImportExpression') return String(node.source?.value).endsWith('/localStrings');
  return node.type === 'Property' && node.key?.name === 'routes' && !isOnFirstScreen(parent);
}

function* walk(node: Node): Generator<Node> {
  yield node;
  for (const child of Object.values(node).flat()) {
    if (isNode(child) && !waitsForTexts(child, node)) yield* walk(child);
  }
}

function parseModule(source: string): Module {
  const nodes = [...walk(parseSync('module.tsx', source).program as unknown as Node)];
  return {
    imports: nodes
      .filter(({ importKind, exportKind }) => importKind !== 'type' && exportKind !== 'type')
      .flatMap(({ source }) => (source ? String(source.value) : []))
      .filter((path) => path.startsWith('.')),
    strings: nodes.flatMap(({ type, value, quasis }) => {
      if (quasis) return quasis.map((part) => part.value.raw).join('*');
      return type === 'Literal' && typeof value === 'string' ? value : [];
    }),
  };
}

/** Returns the messages that a string refers to. It may also be the start of an ID to which the code adds the rest. */
function findLaterIds(string: string): string[] {
  if (string in localStrings) return laterIds.includes(string) ? [string] : [];
  if (!/^[\w-]+\.[\w.*+-]+$/.test(string)) return [];
  const pattern = new RegExp(`^${string.split('*').map(escapeRegExp).join('.+')}(\\.|$)`);
  return laterIds.filter((id) => pattern.test(id));
}

/** Returns the modules that run in a window before all texts have been loaded, by path. */
function readStart(entry: string): Map<string, Module> {
  const modules = new Map<string, Module>();
  const paths = new Set([entry]);
  for (const path of paths) {
    const module = parseModule(readFileSync(path, 'utf8'));
    modules.set(path, module);
    for (const name of module.imports) {
      const target = posix.join(posix.dirname(path), name);
      const file = [`${target}.ts`, `${target}.tsx`].find(existsSync);
      if (file && !file.startsWith('src/i18n/catalogs/')) paths.add(file);
    }
  }
  return modules;
}

test('recognises which imports wait for the texts, and which texts a module uses', () => {
  const { imports, strings } = parseModule(`
    import type { A } from './types';
    import { b } from './b';
    export { c } from './c';
    const dialog = new LazyModule(() => import('./dialog'));
    const pane = new LazyModule(() => import('./pane'), { isOnFirstScreen: true });
    const later = { name: 'later', routes: [{ load: async () => (await import('./later')).Later }] };
    const first = { isOnFirstScreen: true, routes: [{ load: async () => (await import('./first')).First }] };
    const open = async () => formatMessage((await import('./raw')).id, '_.buttons.agree');
    const title = <FormattedMessage id="_.ai.title.suggestions" />;
    const text = \`_.ai.errors.\${kind}Limit\`;
  `);
  expect(imports).toEqual(['./b', './c', './pane', './first', './raw']);
  expect(strings.flatMap(findLaterIds)).toEqual([
    '_.buttons.agree',
    '_.ai.title.suggestions',
    '_.ai.errors.rateLimit',
  ]);
});

test('the first screens use only texts that are loaded at the start', () => {
  const modules = readStart('src/renderer/index.tsx');
  const late = [...modules].flatMap(([path, { strings }]) =>
    strings.flatMap(findLaterIds).map((id) => `${path}: ${id}`),
  );
  // Move these texts to `catalogs/en/firstScreens.ts`, or load the module that uses them with `LazyModule`.
  expect(late).toEqual([]);
  expect([...modules.keys()]).toContain('src/pages/screens/myDay/MyDayRoute.tsx');
  expect([...modules.keys()]).not.toContain(ALL_TEXTS);
});

test.each(['new-task-modal', 'preferences-modal', 'time-tracker'])('%s imports all texts', (name) => {
  expect([...readStart(`src/renderer/${name}.tsx`).keys()]).toContain(ALL_TEXTS);
});
