import { escapeRegExp } from 'es-toolkit';

/** Codes of the keys that can turn typed text into a chip. */
export const ChipsListAddKeyCodes = {
  ENTER_KEYCODE: 13,
  SPACE_KEYCODE: 32,
  COMMA: 188,
} as const;
export type ChipsListAddKeyCode = (typeof ChipsListAddKeyCodes)[keyof typeof ChipsListAddKeyCodes];

export const DEFAULT_ADD_KEYS: readonly ChipsListAddKeyCode[] = [ChipsListAddKeyCodes.ENTER_KEYCODE];

/** The character that each add key corresponds to when pasted text is split. */
const SEPARATORS: Record<ChipsListAddKeyCode, string> = {
  [ChipsListAddKeyCodes.ENTER_KEYCODE]: '\n',
  [ChipsListAddKeyCodes.SPACE_KEYCODE]: ' ',
  [ChipsListAddKeyCodes.COMMA]: ',',
};

export function isAddChipKey(keyCode: number, addKeys: readonly number[] = DEFAULT_ADD_KEYS): boolean {
  return addKeys.includes(keyCode);
}

export function splitPastedChips(text: string, addKeys: readonly ChipsListAddKeyCode[] = []): string[] {
  const separators = [...DEFAULT_ADD_KEYS, ...addKeys].map((key) => escapeRegExp(SEPARATORS[key]));
  return text
    .replaceAll('\r\n', '\n')
    .split(new RegExp(separators.join('|')))
    .filter((piece) => piece.trim() !== '');
}
