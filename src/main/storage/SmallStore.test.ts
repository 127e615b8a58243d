/*
 * Runs `SmallStore` against real files, and `migrateOldStore` between two such stores, in a
 * temporary folder that is created before each test and deleted after it. A typical test changes
 * one instance, flushes it and opens a second instance on the same path. The second instance has
 * to read the file, so its answers show what was really written, whereas the first would answer
 * from memory.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { migrateOldStore } from './migrateOldStore';
import { SmallStore } from './SmallStore';

let folder: string;
const path = (name = 'store') => join(folder, name);
const secrets = {
  isPersistent: true,
  encrypt: (text: string) => `sealed:${[...text].reverse().join('')}`,
  decrypt: (cipher: string) =>
    cipher.startsWith('sealed:') ? [...cipher.slice(7)].reverse().join('') : undefined,
};

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'velmo-store-'));
});
afterEach(() => rmSync(folder, { recursive: true }));

// The key `1` matters here, because a plain object would list integer-like keys first. Changing
// `b.c` again must keep its first place, as a `Map` does.
test('preserves the order of entries, including keys with dots or digits', () => {
  const store = SmallStore.open(path());
  store.set('b.c', 'x');
  store.set('1', 'y');
  store.set('a', 'z');
  store.set('b.c', 'changed');
  store.flush();

  expect([...SmallStore.open(path()).entries()]).toEqual([
    ['b.c', 'changed'],
    ['1', 'y'],
    ['a', 'z'],
  ]);
});

test('encrypts a secret in the file and returns undefined if it cannot be decrypted', () => {
  const options = { secrets, secretKeys: new Set(['auth']) };
  const store = SmallStore.open(path(), options);
  store.set('auth', 'token-123');
  store.flush();

  expect(readFileSync(path(), 'utf8')).not.toContain('token-123');
  expect(SmallStore.open(path(), options).get('auth')).toBe('token-123');
  const otherKey = { ...options, secrets: { ...secrets, decrypt: () => undefined } };
  expect(SmallStore.open(path(), otherKey).get('auth')).toBeUndefined();
});

test('keeps a backup of a corrupt file and starts a new one', () => {
  writeFileSync(path(), '[["a","hal');
  const problems: string[] = [];
  const store = SmallStore.open(path(), { onProblem: (text) => problems.push(text) });
  store.set('b', 'new');
  store.flush();

  // The backup's name ends with a timestamp, so it can only be found by a part of its name.
  const backup = readdirSync(folder).find((name) => name.includes('damaged'));
  expect(readFileSync(path(backup), 'utf8')).toBe('[["a","hal');
  expect(problems).toHaveLength(1);
  expect(SmallStore.open(path()).get('b')).toBe('new');
});

test('notifies a listener once per change, with the old value', () => {
  const store = SmallStore.open(path());
  const received: unknown[] = [];
  const off = store.onChange('a', (value, old) => received.push([value, old]));
  store.set('a', '1');
  store.set('a', '1');
  store.delete('a');
  off();
  store.set('a', '2');
  expect(received).toEqual([
    ['1', undefined],
    [undefined, '1'],
  ]);
});

test("migration moves the old file's values over the new ones, and does nothing with a wrong key", () => {
  const open = (encryptionKey: string) => SmallStore.open(path('old'), { encryptionKey });
  const old = open('A1');
  old.set('auth', 'old token');
  old.flush();
  // Encryption uses a random IV, so even rewriting the same entries would change these bytes.
  // Equal bytes therefore show that the file wasn't written at all.
  const bytes = readFileSync(path('old'));
  const store = SmallStore.open(path());
  store.set('auth', 'new token');

  migrateOldStore(() => open('wrong'), store);
  expect(store.get('auth')).toBe('new token');
  expect(readFileSync(path('old'))).toEqual(bytes);

  migrateOldStore(() => open('A1'), store);
  expect(store.get('auth')).toBe('old token');
  expect(open('A1').size).toBe(0);
});

test('reports the first of several failed writes in one line, and a flush repeats them', async () => {
  const onProblem = vi.fn();
  const onSaved = vi.fn();
  const store = SmallStore.open(path(), { onProblem, onSaved });
  // A folder in place of the temporary file makes the write fail.
  mkdirSync(path('store.new'));
  // Changes in the same event-loop turn share one write, so each attempt has to finish before the
  // next change. Otherwise there would be one failure instead of two.
  for (const [index, value] of ['first', 'unsaved'].entries()) {
    store.set('a', value);
    await expect.poll(() => onSaved.mock.calls.length).toBe(index + 1);
  }
  expect(onProblem.mock.calls).toEqual([
    [expect.stringContaining('could not be written'), expect.stringMatching(/^.+$/)],
  ]);
  rmSync(path('store.new'), { recursive: true });

  // A failed write leaves the changes marked as unsaved, so this flush writes without another
  // `set`.
  store.flush();

  expect(SmallStore.open(path()).get('a')).toBe('unsaved');
});
