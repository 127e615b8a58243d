/*
 * Parses shortcut text again only when it changes, so rerenders keep the same combination object.
 */
import { useMemo } from 'react';
import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';
import { parseKeyboardShortcut } from './parseKeyboardShortcut';

export function useKeyboardShortcutCombination(text: string): KeyboardShortcutCombination {
  return useMemo(() => parseKeyboardShortcut(text), [text]);
}
