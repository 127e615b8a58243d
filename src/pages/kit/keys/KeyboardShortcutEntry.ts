import type { KeyboardShortcutCombination } from './KeyboardShortcutCombination';

export interface KeyboardShortcutPress {
  /** The focused element has its own use for the keys: typing, pressing a button, submitting a form. */
  isInEditable: boolean;
}

/** "not-handled" declines: the next scope is asked, and at last the page gets the key. */
// biome-ignore lint/suspicious/noConfusingVoidType: most handlers return nothing.
export type KeyboardShortcutHandler = (press: KeyboardShortcutPress) => 'not-handled' | void;

export type KeyboardShortcutEntry = readonly [
  combination: KeyboardShortcutCombination,
  handler: KeyboardShortcutHandler,
];
