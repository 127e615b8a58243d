/*
 * Checks how the new-task shortcut is read from and written to a settings store, for which a map
 * stands in. Results are compared as accelerator strings such as "shift+f".
 */
import { afterEach, expect, test, vi } from 'vitest';
import { DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS } from '../config/storageKeys';
import { DesktopPreferencesUtils } from './DesktopPreferencesUtils';

function createStore(hotkey: string | null) {
  const items = new Map(hotkey === null ? [] : [[DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS, hotkey]]);
  // `set` is bound because a Map method fails when called without its map.
  return { getItem: (key: string) => items.get(key) ?? null, setItem: items.set.bind(items) };
}

const capture = (name: string) => ({ displayText: name, acceleratorKey: name, keyEventCode: name });
/**
 * Writes each key's name under the given field, to imitate both stored formats and an unknown one.
 */
const stored = (field: string, ...names: string[]) =>
  JSON.stringify(names.map((name) => ({ displayText: name, [field]: name, keyEventCode: name })));
const read = (store: ReturnType<typeof createStore>) =>
  DesktopPreferencesUtils.getNewTaskHotkey(store)
    .map(({ acceleratorKey }) => acceleratorKey)
    .join('+');

afterEach(() => vi.unstubAllGlobals());

// Unusable values give the platform's default: modifiers only, an unknown field, no keys, a null
// entry and cut-off JSON.
test.each([
  ['darwin', null, 'alt+command+a'],
  ['win32', null, 'alt+control+a'],
  ['win32', stored('electronKey', 'shift', 'f'), 'shift+f'],
  ['win32', stored('acceleratorKey', 'shift', 'f'), 'shift+f'],
  ['win32', stored('electronKey', 'alt', 'shift'), 'alt+control+a'],
  ['win32', stored('other', 'shift', 'f'), 'alt+control+a'],
  ['win32', '[]', 'alt+control+a'],
  ['win32', '[null]', 'alt+control+a'],
  ['win32', '{"cut', 'alt+control+a'],
])('on %s, reads the stored value %s as %s', (platform, text, accelerator) => {
  vi.stubGlobal('VelmoDesktopBridge', { platform });
  expect(read(createStore(text))).toBe(accelerator);
});

// The second call throws before it writes, so "control+k" is still stored.
test('rejects a shortcut of only modifier and navigation keys and keeps the previous one', () => {
  const store = createStore(null);
  DesktopPreferencesUtils.setNewTaskHotkey(store, ['control', 'k'].map(capture));
  expect(() => DesktopPreferencesUtils.setNewTaskHotkey(store, ['alt', 'up'].map(capture))).toThrow(
    'invalid',
  );
  expect(read(store)).toBe('control+k');
});
