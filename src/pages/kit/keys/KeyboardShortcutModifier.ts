/**
 * The modifier bits of a combination. `SHIFT_INSENSITIVE` includes the bit of Shift, so the mask is the same
 * whether or not Shift is held.
 */
export const KeyboardShortcutModifier = {
  /** The Command key. Only set on macOS. */
  META: 1,
  CONTROL: 2,
  ALT: 4,
  SHIFT: 8,
  /** For digits and symbols, which need Shift on some keyboard layouts. */
  SHIFT_INSENSITIVE: 32 | 8,
} as const;
