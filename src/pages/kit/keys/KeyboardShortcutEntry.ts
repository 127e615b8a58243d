import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';

export interface KeyboardShortcutPress {
  /**
   * Whether the focused element uses these keys itself: to type, to activate a button or to submit a form.
   */
  isInEditable: boolean;
}

/** Return "not-handled" to pass the key to the next scope or, after the last, to the browser. */
// biome-ignore lint/suspicious/noConfusingVoidType: most handlers return nothing.
export type KeyboardShortcutHandler = (press: KeyboardShortcutPress) => 'not-handled' | void;

export type KeyboardShortcutEntry = readonly [
  combination: KeyboardShortcutCombination,
  handler: KeyboardShortcutHandler,
];
