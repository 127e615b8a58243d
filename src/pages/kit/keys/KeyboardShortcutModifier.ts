/** Bits of a combination. An insensitive value holds the bit of its modifier: held or not, the mask is the same. */
export const KeyboardShortcutModifier = {
  /** The Command key; never set off macOS. */
  META: 1,
  CONTROL: 2,
  ALT: 4,
  SHIFT: 8,
  /** For digits, which some keyboards type with Alt. */
  ALT_INSENSITIVE: 16 | 4,
  /** For digits and symbols, which some keyboards type with Shift. */
  SHIFT_INSENSITIVE: 32 | 8,
} as const;
