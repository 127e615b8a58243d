/*
 * Exercises the typed key-value store against a fake desktop whose `stored` map stands for the
 * persistent data. Tests write either through `values` or straight into that map, the latter to
 * imitate a change that the page has not seen yet. Spying on `desktop.read` shows when the cache
 * is bypassed, and `events` records the keys of each change notification.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { FakeDesktop } from '../../../test/pages/FakeDesktop';
import { createVelmoDesktopBridge } from '../../bridge/createVelmoDesktopBridge';
import { I18nLocaleLoader } from '../../i18n/locale/I18nLocaleLoader';
import { UserSessionStorage } from './UserSessionStorage';

/**
 * The closing colon matters: the version entry has a dot in that place and so is not counted as a
 * value.
 */
const PREFIX = 'velmo.user-session-storage:';

let desktop: FakeDesktop;
let values: UserSessionStorage;
let events: (readonly string[])[];

// The user is signed in before the storage is created. The entry 'other' lacks the prefix and
// serves to show that clearing leaves foreign keys alone.
beforeEach(async () => {
  desktop = new FakeDesktop();
  desktop.signIn();
  desktop.stored.set('other', 'stays');
  const { createAuth, storage } = createVelmoDesktopBridge(desktop);
  const auth = await createAuth(await I18nLocaleLoader.create({ detectedLocale: 'en' }));
  values = new UserSessionStorage({ auth, storage });
  events = [];
  // Before its first paint, the page uses the values that it read at its start.
  vi.spyOn(performance, 'getEntriesByName').mockReturnValue([new PerformanceMark('painted')]);
});

test('stores values as JSON and reads them back by type', () => {
  values.setNumber('a', 2);
  values.setBoolean('b', true);
  values.setString('c', '1');
  // A boolean is stored as 1, and a string keeps its JSON quotes, so the text '1' cannot be
  // mistaken for the number 1 or for true.
  expect([...desktop.stored].filter(([key]) => key.startsWith(PREFIX))).toEqual([
    [`${PREFIX}a`, '2'],
    [`${PREFIX}b`, '1'],
    [`${PREFIX}c`, '"1"'],
  ]);
  expect([values.getNumber('a'), values.getBoolean('b'), values.getString('c')]).toEqual([2, true, '1']);
  // A value of the wrong type and invalid JSON both fall back to the default.
  desktop.stored.set(`${PREFIX}d`, '{');
  expect([values.getBoolean('c', true), values.getNumber('d', 5)]).toEqual([true, 5]);
});

test('reads each key from the main process only once, even when it has no value', () => {
  expect(values.getNumber('a', 4)).toBe(4);
  values.refresh();
  const read = vi.spyOn(desktop, 'read');
  // The cache remembers that the key is absent, not the default: one read serves both calls, yet
  // each returns its own default.
  expect([values.getNumber('a', 5), values.getNumber('a', 6)]).toEqual([5, 6]);
  expect(read).toHaveBeenCalledTimes(1);
  // Written behind the cache's back, so the new value shows only after `refresh`.
  desktop.stored.set(`${PREFIX}a`, '7');
  values.refresh();
  expect(values.getNumber('a')).toBe(7);
});

test('preloading takes a single read for all keys, also after a refresh', () => {
  values.setNumber('a', 1);
  const read = vi.spyOn(desktop, 'read');
  values.preload();
  expect([values.getNumber('a'), values.getNumber('b', 5)]).toEqual([1, 5]);
  desktop.stored.set(`${PREFIX}b`, '7');
  values.refresh();
  expect([values.getNumber('a'), values.getNumber('b'), values.getNumber('c', 9)]).toEqual([1, 7, 9]);
  // One read for `preload` and one after `refresh`, although five lookups of three keys were made.
  expect(read).toHaveBeenCalledTimes(2);
});

test('batches change events and omits changes made before anyone subscribed', async () => {
  values.setNumber('before', 1);
  const unsubscribe = values.onKeyUpdate(({ keys }) => events.push(keys));
  values.setNumber('b', 1);
  values.setNumber('a', 1);
  values.setNumber('b', 2);
  expect(events).toEqual([]);
  // Three changes become one event. Each key appears once, in the order of its first change, so b
  // comes before a.
  await expect.poll(() => events).toEqual([['b', 'a']]);

  values.setNumber('c', 1);
  // `flush` delivers the waiting event synchronously, so no polling is needed here.
  values.flush();
  expect(events).toEqual([['b', 'a'], ['c']]);
  unsubscribe();
  values.setNumber('d', 1);
  values.flush();
  expect(events).toHaveLength(2);
});

test('clears the values of a user who signs out', async () => {
  values.onKeyUpdate(({ keys }) => events.push(keys));
  values.setNumber('user-settings:theme', 2);
  // Sends the first event now, or the sign-out could be merged with it.
  values.flush();
  desktop.signOut();
  // The sign-out is announced with an empty list of keys.
  await expect.poll(() => events).toEqual([['user-settings:theme'], []]);
  expect(values.getNumber('user-settings:theme')).toBe(0);
  // Nobody is signed in at this point, so the write must leave no entry, as the next check
  // confirms.
  values.setString('draft', 'Written by a field that unmounts at sign-out');
  expect([...desktop.stored.keys()]).toEqual(['other', 'velmo.user-session-storage.version']);
});

test('keeps unsent comments for the same user’s next session', async () => {
  values.setString('commentDrafts', 'Ada’s');
  desktop.signOut();
  desktop.signIn({ id: 'eve' });
  // Drafts are kept per user: Eve gets the default, not Ada’s text, and her own draft does not
  // overwrite his or hers later.
  expect(values.getString('commentDrafts')).toBe('');
  values.setString('commentDrafts', 'Eve’s');
  desktop.signOut();
  desktop.signIn();
  expect(values.getString('commentDrafts')).toBe('Ada’s');
  // Drops the cached values and loads them again, to show that the draft was restored in the store
  // and not just in memory.
  values.refresh();
  values.preload();
  expect(values.getString('commentDrafts')).toBe('Ada’s');
});
