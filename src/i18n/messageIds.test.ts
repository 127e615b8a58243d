/*
 * Finds message IDs in the source code that the complete English messages lack. `findMessageIds`
 * extracts candidates with the expressions in `USES`, and `exists` looks them up. The first test
 * tries both on a small sample, the second on the real source files.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { escapeRegExp } from 'es-toolkit';
import { expect, test } from 'vitest';
import { localStrings } from './locale/localStrings';

/**
 * The ways in which code refers to a message. An ID may be a template, as in `_.iso-weekday.${day}`, and a string
 * may hold the prefix to which the code appends the rest of the ID.
 */
const USES = [
  /\bformatMessage\(\s*(['"`])(.+?)\1/g,
  /<FormattedMessage\b[^>]*?\sid=\{?(['"`])(.+?)\1/g,
  /(['"`])(_\.[\w.+\-${}]+)\1/g,
];

/**
 * Group 2 is the ID in all three expressions. An ID may be listed twice if two of them match it.
 */
function findMessageIds(source: string): string[] {
  return USES.flatMap((use) => [...source.matchAll(use)].map((match) => match[2] ?? ''));
}

/**
 * A plain ID also passes if it is a prefix that ends just before a dot.
 */
function exists(id: string): boolean {
  if (!id.includes('${')) {
    return id in localStrings || Object.keys(localStrings).some((known) => known.startsWith(`${id}.`));
  }
  // For example, `_.iso-weekday.${day}` becomes `^_\.iso-weekday\..+$`, and one known ID that
  // matches is enough.
  const parts = id.split(/\$\{.*?\}/).map((part) => escapeRegExp(part));
  const pattern = new RegExp(`^${parts.join('.+')}$`);
  return Object.keys(localStrings).some((known) => pattern.test(known));
}

test('finds message IDs in calls, JSX attributes and string literals', () => {
  const source = `
    formatMessage('TaskItemCheckbox.check');
    formatMessage(\`_.iso-weekday.\${day}\`, { day });
    <FormattedMessage id="_.buttons.sav" values={{ a: 1 }} />
    const titles = { all: '_.nowhere' };
  `;
  const ids = findMessageIds(source);
  expect(ids).toContain('TaskItemCheckbox.check');
  expect(new Set(ids.filter((id) => !exists(id)))).toEqual(new Set(['_.buttons.sav', '_.nowhere']));
});

test('every message ID used in the code exists in the catalogs', () => {
  const root = join(import.meta.dirname, '..');
  // Tests are left out because they may name missing IDs on purpose, as the one above does.
  const files = readdirSync(root, { recursive: true, encoding: 'utf8' }).filter(
    (file) => /\.tsx?$/.test(file) && !/\.test\.tsx?$/.test(file),
  );
  const unknown = files.flatMap((file) =>
    findMessageIds(readFileSync(join(root, file), 'utf8'))
      .filter((id) => !exists(id))
      .map((id) => `${file}: ${id}`),
  );
  expect(unknown).toEqual([]);
});
