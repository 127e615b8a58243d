/**
 * The modifier bits of a combination. Each `…_INSENSITIVE` value includes the bit of its modifier, so the
 * mask is the same whether or not that modifier is held.
 */
export const KeyboardShortcutModifier = {
  /** The Command key. Only set on macOS. */
  META: 1,
  CONTROL: 2,
  ALT: 4,
  SHIFT: 8,
  /** For digits, which need Alt on some keyboard layouts. */
  ALT_INSENSITIVE: 16 | 4,
  /** For digits and symbols, which need Shift on some keyboard layouts. */
  SHIFT_INSENSITIVE: 32 | 8,
} as const;
