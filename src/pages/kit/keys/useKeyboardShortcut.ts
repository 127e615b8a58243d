import { useMemo } from 'react';
import type { KeyboardShortcutEntry, KeyboardShortcutHandler } from './KeyboardShortcutEntry';
import { useKeyboardShortcutCombination } from './useKeyboardShortcutCombination';

/** An entry for a scope's list; the same one until the text or the handler changes. */
export function useKeyboardShortcut(text: string, handler: KeyboardShortcutHandler): KeyboardShortcutEntry {
  const combination = useKeyboardShortcutCombination(text);
  return useMemo(() => [combination, handler], [combination, handler]);
}
