/*
 * Turns a key event into modifier bits plus a set with at most one key name, the same form that
 * parsed shortcut texts have. Pressing a modifier alone gives its bit and an empty set.
 */
import { isMacOs } from './isMacOs';
import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';
import { KeyboardShortcutModifier } from './KeyboardShortcutModifier';
import {
  getInsensitiveModifiers,
  isLatinLetter,
  SHORTCUT_SHIFTED_SYMBOL_KEYS,
  toLatinDigit,
} from './shortcutKeys';

const MODIFIER_KEY_CODE = /^(Control|OS|Meta|Alt|Shift)(Left|Right)?$/;
const LETTER_KEY_CODE = /^Key([A-Z])$/;

function getKeyName({ key, code }: KeyboardEvent): string | undefined {
  // `SHORTCUT_SHIFTED_SYMBOL_KEYS` also contains the digits.
  if (isLatinLetter(key) || SHORTCUT_SHIFTED_SYMBOL_KEYS.has(key)) return key.toUpperCase();
  // On Cyrillic, Hebrew and other non-Latin layouts, letters are matched by their physical key.
  const name = toLatinDigit(key) ?? LETTER_KEY_CODE.exec(code)?.[1];
  if (name !== undefined) return name;
  if (code === 'NumpadEnter') return 'Enter';
  return MODIFIER_KEY_CODE.test(code) ? undefined : code;
}

export function getShortcutCombinationFromEvent(
  event: KeyboardEvent,
  isMac = isMacOs(),
): KeyboardShortcutCombination {
  const name = getKeyName(event);
  // The Meta key counts only on macOS. Control, Shift and F give CONTROL | SHIFT with the key "F",
  // while a digit or listed symbol also gets the shift-insensitive bit, whether or not Shift is
  // held.
  const modifiers =
    (event.metaKey && isMac ? KeyboardShortcutModifier.META : 0) |
    (event.ctrlKey ? KeyboardShortcutModifier.CONTROL : 0) |
    (event.altKey ? KeyboardShortcutModifier.ALT : 0) |
    (event.shiftKey ? KeyboardShortcutModifier.SHIFT : 0) |
    (name === undefined ? 0 : getInsensitiveModifiers(name));
  return { modifiers, keys: new Set(name === undefined ? [] : [name]) };
}
