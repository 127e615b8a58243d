/*
 * Calls the key listener with made-up events and compares the combinations that it sends to the
 * shell. Globals are stubbed for each press and restored after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SYMBOL_KEY_NAMES } from '../../base/SYMBOL_KEY_NAMES';
import type { OpenPageConnection } from './page/openPageConnection';
import { watchKeys } from './page/watchKeys';

afterEach(() => void vi.unstubAllGlobals());

/** The listener is called directly, because a dispatched event is never trusted. */
function press(event: Partial<KeyboardEvent>): string[] {
  const addEventListener = vi.fn();
  vi.stubGlobal('addEventListener', addEventListener);
  vi.stubGlobal('navigator', { platform: 'Linux' });
  const sendToShell = vi.fn();
  watchKeys({ sendToShell } as unknown as OpenPageConnection, SYMBOL_KEY_NAMES);
  const handleKeyDown = addEventListener.mock.calls[0]?.[1];
  // An empty path means that no text field has the focus, and that cancelling the event adds no
  // listeners.
  handleKeyDown({ isTrusted: true, getModifierState: () => false, composedPath: () => [], ...event });
  return sendToShell.mock.calls.map(([[, keys]]) => keys.join('+'));
}

// A Latin letter counts as typed, so the key at Q that types "a" is "a". For "å" the position
// decides, and KeyA becomes "a". Shift alone is typing and reports nothing.
test.each([
  [{ ctrlKey: true, code: 'KeyQ', key: 'a' }, ['control+a']],
  [{ altKey: true, metaKey: true, code: 'KeyA', key: 'å' }, ['alt+command+a']],
  [{ altKey: true, metaKey: true, code: 'Minus', key: '–' }, ['alt+command+-']],
  [{ ctrlKey: true, shiftKey: true, code: 'Slash', key: '?' }, ['control+shift+/']],
  [{ ctrlKey: true, code: 'Numpad1', key: '1' }, ['control+1']],
  [{ ctrlKey: true, code: 'NumpadAdd', key: '+' }, ['control+numadd']],
  [{ code: 'F9', key: 'F9' }, ['f9']],
  [{ shiftKey: true, code: 'KeyF', key: 'F' }, []],
])('%j is reported as %j, the name under which the preferences store it', (event, expected) => {
  expect(press(event)).toEqual(expected);
});
