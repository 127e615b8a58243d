import { useMemo } from 'react';
import type { KeyboardShortcutEntry, KeyboardShortcutHandler } from './KeyboardShortcutEntry';
import { useKeyboardShortcutCombination } from './useKeyboardShortcutCombination';

/** Returns a memoised entry for the `shortcuts` prop of a scope such as `KeyboardShortcutsGlobal`. */
export function useKeyboardShortcut(text: string, handler: KeyboardShortcutHandler): KeyboardShortcutEntry {
  const combination = useKeyboardShortcutCombination(text);
  return useMemo(() => [combination, handler], [combination, handler]);
}
