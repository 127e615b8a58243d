import { KeyboardShortcutModifier } from './KeyboardShortcutModifier';

/** Maps the tokens allowed in shortcut strings to key names. */
export const SHORTCUT_KEY_ALIASES: Readonly<Record<string, string>> = {
  alt: 'Alt',
  backspace: 'Backspace',
  control: 'Control',
  delete: 'Delete',
  enter: 'Enter',
  esc: 'Escape',
  Esc: 'Escape',
  escape: 'Escape',
  shift: 'Shift',
  space: 'Space',
  super: 'Super',
  'alt^': 'Alt^',
};

const DIGITS = '0123456789';

/** Characters that need Shift on at least one keyboard layout. */
export const SHORTCUT_SHIFTED_SYMBOL_KEYS: ReadonlySet<string> = new Set(
  `${DIGITS}&"'(§!)-$:<?=[];,./\`+\\_|{}~`,
);

/** Arabic-Indic, Persian and Devanagari digits, each from 0 to 9. */
const FOREIGN_DIGITS = ['٠١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹', '०१२३४५६७८९'];

/** Converts a digit of another script to its Latin form, for example "٣" to "3". */
export function toLatinDigit(key: string): string | undefined {
  if (key.length !== 1) return undefined;
  return DIGITS[FOREIGN_DIGITS.map((digits) => digits.indexOf(key)).find((digit) => digit >= 0) ?? -1];
}

export function isLatinLetter(key: string): boolean {
  return /^\p{Script=Latin}$/u.test(key);
}

/** Returns the modifier bits that are always set for this key, regardless of which modifiers are held. */
export function getInsensitiveModifiers(key: string): number {
  return SHORTCUT_SHIFTED_SYMBOL_KEYS.has(key) ? KeyboardShortcutModifier.SHIFT_INSENSITIVE : 0;
}
