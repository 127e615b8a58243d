/*
 * Turns shortcut text into modifier bits and a set of key names. The text is split into tokens,
 * each token is normalised for the platform, and the resulting names are then divided into
 * modifiers and ordinary keys.
 */
import { isMacOs } from './isMacOs';
import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';
import { KeyboardShortcutModifier } from './KeyboardShortcutModifier';
import { getInsensitiveModifiers, isLatinLetter, SHORTCUT_KEY_ALIASES } from './shortcutKeys';

const MODIFIERS_BY_KEY_NAME = new Map<string, number>([
  ['Meta', KeyboardShortcutModifier.META],
  ['Control', KeyboardShortcutModifier.CONTROL],
  ['Alt', KeyboardShortcutModifier.ALT],
  ['Shift', KeyboardShortcutModifier.SHIFT],
]);

export function normalizeShortcutKeyName(token: string, isMac = isMacOs()): string {
  // Aliases are resolved first, because the platform checks below compare with the resulting
  // names. A token without an alias is kept, including its case.
  const name = SHORTCUT_KEY_ALIASES[token] ?? token;
  if (isLatinLetter(name)) return name.toUpperCase();
  if (name === 'Super') return isMac ? 'Meta' : 'Control';
  if (name === 'Alt^') return isMac ? 'Control' : 'Alt';
  return name;
}

export function getShortcutCombinationFromKeys(names: Iterable<string>): KeyboardShortcutCombination {
  let modifiers = 0;
  const keys = new Set<string>();
  for (const name of names) {
    const modifier = MODIFIERS_BY_KEY_NAME.get(name);
    // A modifier adds its bit and stays out of `keys`. On macOS, "super shift f" gives META |
    // SHIFT and the single key "F".
    modifiers |= modifier ?? getInsensitiveModifiers(name);
    if (modifier === undefined) keys.add(name);
  }
  return { modifiers, keys };
}

/**
 * Parses a shortcut such as "super shift f" or "escape". "super" is Command on macOS and Control elsewhere;
 * "alt^" is Control on macOS and Alt elsewhere.
 */
export function parseKeyboardShortcut(text: string, isMac = isMacOs()): KeyboardShortcutCombination {
  const tokens = text.split(/\s+/).filter(Boolean);
  return getShortcutCombinationFromKeys(tokens.map((token) => normalizeShortcutKeyName(token, isMac)));
}
