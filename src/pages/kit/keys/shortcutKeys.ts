import { KeyboardShortcutModifier } from './KeyboardShortcutModifier';

/** Short forms in shortcut texts and the key names they stand for. */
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

export const SHORTCUT_DIGIT_KEYS: ReadonlySet<string> = new Set(DIGITS);

/** What one keyboard or another types with Shift. */
export const SHORTCUT_SHIFTED_SYMBOL_KEYS: ReadonlySet<string> = new Set(
  `${DIGITS}&"'(§!)-$:<?=[];,./\`+\\_|{}~`,
);

/** Arabic-Indic, Persian and Devanagari digits, each from 0 to 9. */
const FOREIGN_DIGITS = ['٠١٢٣٤٥٦٧٨٩', '۰۱۲۳۴۵۶۷۸۹', '०१२३४५६७८९'];

/** "3" for the digit three of another script. */
export function toLatinDigit(key: string): string | undefined {
  if (key.length !== 1) return undefined;
  return DIGITS[FOREIGN_DIGITS.map((digits) => digits.indexOf(key)).find((digit) => digit >= 0) ?? -1];
}

export function isLatinLetter(key: string): boolean {
  return /^\p{Script=Latin}$/u.test(key);
}

/** The modifier bits that a key brings along, whatever is held. */
export function getInsensitiveModifiers(key: string): number {
  return (
    (SHORTCUT_DIGIT_KEYS.has(key) ? KeyboardShortcutModifier.ALT_INSENSITIVE : 0) |
    (SHORTCUT_SHIFTED_SYMBOL_KEYS.has(key) ? KeyboardShortcutModifier.SHIFT_INSENSITIVE : 0)
  );
}
