/*
 * Tests the preferences panel from key events to the stored setting. A map stands in for the
 * settings store, and each test compares what the field shows with the accelerator that was
 * written, because the two can differ. Recording follows a fixed order: a click or Enter starts
 * it, keys are pressed, and the first release ends it and saves.
 */
import { cleanup, fireEvent, render, screen } from '@testing-library/react';
import { afterEach, expect, test } from 'vitest';
import { I18nProvider } from '../../../i18n/I18nProvider';
import { englishLocaleData } from '../../../i18n/locale/englishLocaleData';
import { DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS } from '../../../model/config/storageKeys';
import { PreferencesPanel } from './PreferencesPanel';

afterEach(cleanup);

function renderPanel(isMac: boolean) {
  const stored = new Map<string, string>();
  // `Map.get` returns undefined for an absent key, whereas `Storage.getItem` returns null. `set`
  // has to be bound because the panel calls it as a method of `storage`.
  const storage = { getItem: (key: string) => stored.get(key) ?? null, setItem: stored.set.bind(stored) };
  render(
    <I18nProvider {...englishLocaleData}>
      <PreferencesPanel storage={storage} isMac={isMac} />
    </I18nProvider>,
  );
  // Reads the store and not the panel. An empty string therefore means that nothing was saved,
  // even though the field shows the default.
  const readAccelerator = () =>
    JSON.parse(stored.get(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS) ?? '[]')
      .map(({ electronKey }: { electronKey: string }) => electronKey)
      .join('+');
  return { field: screen.getByRole('button', { name: /Keyboard shortcut/ }), readAccelerator };
}

/** Each key is written as its code and its value, such as "KeyK:k". */
function holdKeys(field: HTMLElement, keys: string[]): void {
  // No key is released here, since any release would end the recording.
  for (const [code, key] of keys.map((text) => text.split(':'))) fireEvent.keyDown(field, { code, key });
}

/**
 * What the field shows as long as no shortcut has been stored.
 */
const DEFAULT = 'alt+control+a';

// The columns are system, pressed keys, field text and stored accelerator. With "KeyA:ф", the text
// comes from the typed character, but the accelerator falls back to the code and becomes "a". The
// two Alt keys have the same text and count once, and F12 repeats its code. Rows with DEFAULT and
// an empty string are combinations that the panel refuses to store.
test.each([
  ['mac', ['AltLeft:Alt', 'MetaLeft:Meta', 'KeyK:˚'], '⌥+⌘+k', 'alt+command+k'],
  ['mac', ['AltLeft:Alt', 'KeyE:Dead'], '⌥+e', 'alt+e'],
  ['mac', ['AltLeft:Alt', 'KeyZ:Ω'], '⌥+z', 'alt+z'],
  ['mac', ['AltLeft:Alt', 'ShiftLeft:Shift', 'KeyM:Â'], '⌥+⇧+m', 'alt+shift+m'],
  ['mac', ['AltLeft:Alt', 'Space:\u00a0'], '⌥+space', 'alt+space'],
  ['mac', ['MetaLeft:Meta', 'ShiftLeft:Shift'], DEFAULT, ''],
  ['windows', ['AltLeft:Alt', 'AltRight:Alt', 'F12:F12', 'F12:F12'], 'alt+f12', 'alt+f12'],
  ['windows', ['ControlLeft:Control', 'KeyQ:a'], 'control+a', 'control+a'], // French layout
  ['windows', ['ControlLeft:Control', 'Semicolon:m'], 'control+m', 'control+m'], // French layout
  ['windows', ['ControlLeft:Control', 'KeyA:ф'], 'control+ф', 'control+a'], // Russian layout
  ['windows', ['ShiftLeft:Shift', 'Slash:?'], 'shift+/', 'shift+/'],
  ['windows', ['MetaLeft:Meta', 'ControlLeft:Control', 'Numpad1:1'], 'control+1', 'control+1'],
  ['windows', ['ControlLeft:Control', 'Backquote:`'], DEFAULT, ''],
  ['windows', ['Escape:Escape'], DEFAULT, ''],
])('on %s, holding %j shows %s and stores "%s"', (system, keys, shown, accelerator) => {
  const { field, readAccelerator } = renderPanel(system === 'mac');
  fireEvent.click(field);
  holdKeys(field, keys);
  // The released key needn't be one of those held, so this one release serves each row.
  fireEvent.keyUp(field, { key: 'Alt' });
  expect([field.textContent, readAccelerator()]).toEqual([shown, accelerator]);
});

test('Enter starts recording without becoming the shortcut', () => {
  const { field, readAccelerator } = renderPanel(false);
  holdKeys(field, ['Enter:Enter']);
  // Only this release starts the recording, so Enter itself isn't among the recorded keys.
  fireEvent.keyUp(field, { key: 'Enter' });
  holdKeys(field, ['ControlLeft:Control', 'KeyJ:j']);
  fireEvent.keyUp(field, { key: 'j' });
  expect(readAccelerator()).toBe('control+j');
});

test.each([
  ['turning the shortcut off', () => fireEvent.click(screen.getByRole('button', { name: /: On$/ }))],
  ['leaving the field', (field: HTMLElement) => fireEvent.blur(field)],
])('%s discards the recorded keys', (_, interrupt) => {
  const { field, readAccelerator } = renderPanel(false);
  fireEvent.click(field);
  holdKeys(field, ['KeyJ:j']);
  interrupt(field);
  // The interruption has already dropped the recorded keys, so this release finds nothing to save.
  fireEvent.keyUp(field, { key: 'j' });
  expect([field.textContent, readAccelerator()]).toEqual([DEFAULT, '']);
});
