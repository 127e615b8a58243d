/*
 * Checks shortcut matching directly on key events, then end to end by rendering scopes and
 * dispatching DOM events that bubble to the window. The end-to-end tests observe which handlers
 * ran and whether the keydown's default action was prevented. Rendered scopes register with one
 * registry shared by the whole page, so held keys would carry over between tests unless teardown
 * clears them. `hold` leaves a key down, which is what builds a chord, and `tap` also releases it.
 */
import { cleanup, render } from '@testing-library/react';
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { getShortcutCombinationFromEvent } from './getShortcutCombinationFromEvent';
import { areCombinationsEqual, NULL_KEYBOARD_SHORTCUT } from './KeyboardShortcutCombination';
import type { KeyboardShortcutEntry, KeyboardShortcutHandler } from './KeyboardShortcutEntry';
import { KeyboardShortcutsPausedContext } from './KeyboardShortcutsContext';
import { KeyboardShortcutsGlobal } from './KeyboardShortcutsGlobal';
import { KeyboardShortcutsGlobalOverride } from './KeyboardShortcutsGlobalOverride';
import { parseKeyboardShortcut } from './parseKeyboardShortcut';

afterEach(() => {
  cleanup();
  vi.restoreAllMocks();
  // Some tests end with keys still held. The registry outlives the rendered tree, and a blur makes
  // it drop its chord.
  window.dispatchEvent(new Event('blur'));
});

type Key = KeyboardEventInit & { key: string };

const CODES: Record<string, string> = { Control: 'ControlLeft', Meta: 'MetaLeft', ' ': 'Space' };

function keyEvent(type: 'keydown' | 'keyup', init: Key): KeyboardEvent {
  // Letters get the code of their physical key. A digit would become "Key1", so tests with digits
  // pass their own `code`, which wins because `init` is spread last. Modifier flags are not
  // derived either: holding Control does not set `ctrlKey` on later events.
  const code = CODES[init.key] ?? (init.key.length === 1 ? `Key${init.key.toUpperCase()}` : init.key);
  return new KeyboardEvent(type, { code, bubbles: true, cancelable: true, ...init });
}

/** Dispatches a keydown. Returns false if its default action was prevented. */
function hold(init: Key, target: EventTarget = document.body): boolean {
  return target.dispatchEvent(keyEvent('keydown', init));
}

/**
 * The registry ends the whole chord on a keyup, whichever key it names, so the missing modifier
 * flags and the fixed target don't matter.
 */
function release(key: string): void {
  document.body.dispatchEvent(keyEvent('keyup', { key }));
}

function tap(init: Key, target?: EventTarget): boolean {
  // The result is that of the keydown, since shortcuts fire there and not on release.
  const isDefaultAllowed = hold(init, target);
  release(init.key);
  return isDefaultAllowed;
}

const shortcut = (text: string, handler: KeyboardShortcutHandler): KeyboardShortcutEntry => [
  parseKeyboardShortcut(text),
  handler,
];

// The rows cover platform-dependent modifiers, symbols and digits with or without Shift, and
// keyboard layouts whose characters differ from the Latin key at that position.
describe('a key event matches the parsed shortcut', () => {
  test.each<[string, 'mac' | 'pc', KeyboardEventInit]>([
    ['super k', 'mac', { key: 'k', code: 'KeyK', metaKey: true }],
    ['super k', 'pc', { key: 'k', code: 'KeyK', ctrlKey: true }],
    ['k', 'pc', { key: 'k', code: 'KeyK', metaKey: true }],
    ['alt^ a', 'mac', { key: 'a', code: 'KeyA', ctrlKey: true }],
    ['alt^ a', 'pc', { key: 'a', code: 'KeyA', altKey: true }],
    ['?', 'pc', { key: '?', code: 'Slash', shiftKey: true }],
    ['?', 'pc', { key: '?', code: 'Minus' }],
    ['1', 'pc', { key: '1', code: 'Digit1', shiftKey: true }],
    ['alt^ 1', 'pc', { key: '1', code: 'Digit1', altKey: true }],
    ['3', 'pc', { key: '٣', code: 'Digit3' }],
    ['k', 'pc', { key: 'л', code: 'KeyK' }],
    ['shift ArrowUp', 'pc', { key: 'ArrowUp', code: 'ArrowUp', shiftKey: true }],
    ['enter', 'pc', { key: 'Enter', code: 'NumpadEnter' }],
  ])('%s on %s', (text, system, init) => {
    const isMac = system === 'mac';
    // Both sides need the same platform: "super" matches Command on macOS but Control elsewhere,
    // and "alt^" matches Control on macOS but Alt elsewhere.
    const pressed = getShortcutCombinationFromEvent(new KeyboardEvent('keydown', init), isMac);
    expect(areCombinationsEqual(pressed, parseKeyboardShortcut(text, isMac))).toBe(true);
  });

  // Digits ignore Shift, but they must not ignore the other modifiers.
  test.each(['control 1', 'alt 1'])('a digit without modifiers does not match "%s"', (text) => {
    const pressed = getShortcutCombinationFromEvent(
      new KeyboardEvent('keydown', { key: '1', code: 'Digit1' }),
    );
    expect(areCombinationsEqual(pressed, parseKeyboardShortcut(text))).toBe(false);
  });
});

test('the innermost scope handles a key first and can pass it on with "not-handled"', () => {
  const outer = vi.fn();
  const inner = vi.fn<KeyboardShortcutHandler>(() => 'not-handled');
  render(
    <KeyboardShortcutsGlobal shortcuts={[shortcut('n', outer)]}>
      <KeyboardShortcutsGlobal shortcuts={[shortcut('n', inner)]} />
    </KeyboardShortcutsGlobal>,
  );
  // False means the default action was prevented. The outer handler returns nothing, which counts
  // as handled, although the inner one passed the key on.
  expect(tap({ key: 'n' })).toBe(false);
  expect(inner).toHaveBeenCalledOnce();
  expect(outer).toHaveBeenCalledOnce();

  // Now the inner handler counts as having handled the key, so the outer one stays at its single
  // call.
  inner.mockImplementation(() => {});
  tap({ key: 'n' });
  expect(outer).toHaveBeenCalledOnce();
});

test('an override disables the shortcuts outside it until it starts closing', () => {
  const page = vi.fn();
  const inside = vi.fn();
  const prevented = [parseKeyboardShortcut('super f')];
  // The dialog stays mounted between "open" and "closing". Only the paused context changes, so its
  // scopes must unregister and register again through their effects.
  const tree = (dialog: 'none' | 'open' | 'closing') => (
    <>
      <KeyboardShortcutsGlobal shortcuts={[shortcut('n', page)]} preventDefaultShortcuts={prevented} />
      {dialog !== 'none' && (
        <KeyboardShortcutsPausedContext value={dialog === 'closing'}>
          <KeyboardShortcutsGlobalOverride shortcuts={[]}>
            <KeyboardShortcutsGlobal shortcuts={[shortcut('x', inside)]} />
          </KeyboardShortcutsGlobalOverride>
        </KeyboardShortcutsPausedContext>
      )}
    </>
  );
  const { rerender } = render(tree('open'));
  // True means nothing prevented the default action: the override disables the page's handler and
  // also its list of prevented combinations.
  expect(tap({ key: 'n' })).toBe(true);
  expect(tap({ key: 'f', ctrlKey: true })).toBe(true);
  tap({ key: 'x' });
  expect([page, inside].map((handler) => handler.mock.calls.length)).toEqual([0, 1]);

  rerender(tree('closing'));
  // The closing dialog no longer blocks the page, so the page's handler takes the key.
  expect(tap({ key: 'n' })).toBe(false);
  rerender(tree('open'));
  expect(tap({ key: 'n' })).toBe(true);
  tap({ key: 'x' });
  // One call from the first opening and one from the second, which shows that the inner shortcut
  // came back.
  expect(inside).toHaveBeenCalledTimes(2);

  rerender(tree('none'));
  expect(tap({ key: 'f', ctrlKey: true })).toBe(false);
  expect(tap({ key: 'n' })).toBe(false);
});

describe('chords', () => {
  function listen(...texts: string[]) {
    const fired: string[] = [];
    render(
      <KeyboardShortcutsGlobal
        shortcuts={texts.map((text) => shortcut(text, () => void fired.push(text)))}
      />,
    );
    return fired;
  }

  test('keys form a chord only while they are held together', () => {
    const fired = listen('control k l', 'control l');
    hold({ key: 'Control', ctrlKey: true });
    hold({ key: 'k', ctrlKey: true });
    // Pressing k has already ruled out "control l", so only the three-key shortcut matches here.
    hold({ key: 'l', ctrlKey: true });
    release('l');
    hold({ key: 'k', ctrlKey: true });
    // Releasing k ends the chord. The next l starts a new one holding just Control and l, which
    // matches the shorter shortcut.
    release('k');
    hold({ key: 'l', ctrlKey: true });
    expect(fired).toEqual(['control k l', 'control l']);
  });

  test('a repeated key fires once', () => {
    const fired = listen('n');
    hold({ key: 'n' });
    // Repeats are skipped before any matching, so the browser keeps its default action for them.
    expect(hold({ key: 'n', repeat: true })).toBe(true);
    expect(fired).toEqual(['n']);
  });

  test('held keys are forgotten when the window loses focus', () => {
    const fired = listen('n');
    hold({ key: 'Alt', altKey: true });
    // Without this, Alt would still count as held and n would be taken as Alt with n, because no
    // keyup for Alt arrives.
    window.dispatchEvent(new Event('blur'));
    tap({ key: 'n' });
    expect(fired).toEqual(['n']);
  });

  test('a Command shortcut fires on macOS although the previous key had no keyup', () => {
    // Must precede `listen`, which parses "super k" immediately.
    vi.stubGlobal('VelmoDesktopBridge', { platform: 'darwin' });
    onTestFinished(() => void vi.unstubAllGlobals());
    const fired = listen('super k');
    hold({ key: 'Meta', metaKey: true });
    // No shortcut contains c, so the chord is left with Command, a key and no candidates. That
    // marks it as stale, and k starts a new chord instead of joining c.
    hold({ key: 'c', metaKey: true });
    hold({ key: 'k', metaKey: true });
    expect(fired).toEqual(['super k']);
  });

  test('a key pressed during IME composition fires no shortcut', () => {
    const fired = listen('escape');
    tap({ key: 'Escape', isComposing: true });
    expect(fired).toEqual([]);
  });

  // The empty combination contains no keys, so a pressed n can never turn into it.
  test('NULL_KEYBOARD_SHORTCUT never fires', () => {
    const handler = vi.fn();
    render(<KeyboardShortcutsGlobal shortcuts={[[NULL_KEYBOARD_SHORTCUT, handler]]} />);
    tap({ key: 'n' });
    expect(handler).not.toHaveBeenCalled();
  });
});

// The handler runs in every row. The flag only tells it whether the focused element has its own
// use for the key, such as Space on a checkbox or Enter on a link inside a form.
test.each([
  ['<input type="text">', 'n', true],
  ['<input type="checkbox">', 'n', false],
  ['<input type="checkbox">', ' ', true],
  ['<button>Add</button>', 'Enter', true],
  ['<button>Add</button>', 'n', false],
  ['<form><a href="#">Terms</a></form>', 'Enter', true],
])('in %s, isInEditable for "%s" is %s', (html, key, expected) => {
  // Spaces separate the keys in a shortcut's text, so the space key has to be written as a word.
  const text = key === ' ' ? 'space' : key;
  const handler = vi.fn();
  const { container } = render(<KeyboardShortcutsGlobal shortcuts={[shortcut(text, handler)]} />);
  container.insertAdjacentHTML('beforeend', html);
  tap({ key }, container.querySelector('input, button, a') as Element);
  expect(handler).toHaveBeenCalledWith({ isInEditable: expected });
});
