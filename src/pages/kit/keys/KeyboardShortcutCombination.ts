export interface KeyboardShortcutCombination {
  /** A bit mask of `KeyboardShortcutModifier` values. */
  readonly modifiers: number;
  /** Upper-case letters, digits, symbols, or key codes such as "Enter" and "ArrowUp". */
  readonly keys: ReadonlySet<string>;
}

/** Represents "no shortcut". An entry that uses this exact object never fires. */
export const NULL_KEYBOARD_SHORTCUT: KeyboardShortcutCombination = { modifiers: 0, keys: new Set() };

function hasEveryKey(of: KeyboardShortcutCombination, other: KeyboardShortcutCombination): boolean {
  for (const key of other.keys) if (!of.keys.has(key)) return false;
  return true;
}

export function areCombinationsEqual(
  a: KeyboardShortcutCombination,
  b: KeyboardShortcutCombination,
): boolean {
  return a.modifiers === b.modifiers && a.keys.size === b.keys.size && hasEveryKey(b, a);
}

/** Whether pressing more keys can turn `a` into `b`. */
export function canCombinationBecome(
  a: KeyboardShortcutCombination,
  b: KeyboardShortcutCombination,
): boolean {
  return (a.modifiers === 0 || (a.modifiers & b.modifiers) !== 0) && hasEveryKey(b, a);
}

export function joinCombinations(
  a: KeyboardShortcutCombination,
  b: KeyboardShortcutCombination,
): KeyboardShortcutCombination {
  return { modifiers: a.modifiers | b.modifiers, keys: new Set([...a.keys, ...b.keys]) };
}
