import { SYMBOL_KEY_NAMES } from '../../../base/SYMBOL_KEY_NAMES';
import type { DesktopKeyCapture } from '../../../model/hotkey/DesktopPreferencesUtils';

/** For these key codes, the accelerator name is the captured part in lower case. */
const CODE_PATTERNS = [
  /^Key([A-Z])$/,
  /^(?:Digit|Numpad)(\d)$/,
  /^(F(?:[1-9]|1\d|2[0-4]))$/,
  /^(Control|Alt|Shift)(?:Left|Right)$/,
  /^Arrow(Left|Right|Up|Down)$/,
  /^(Escape|CapsLock|Space|Tab|Backspace|Enter|Delete|Home|End|PageUp|PageDown|NumLock)$/,
];

/** Pairs the characters of two strings by position. A space marks a key that types no character. */
function pairCharacters(typed: string, keys: string): [string, string][] {
  return [...typed].flatMap((character, index) =>
    character === ' ' ? [] : [[character, keys.charAt(index)]],
  );
}

const SYMBOL_KEYS = "1234567890-=[];'\\,./";
const LETTER_KEYS = 'qwertyuiopasdfghjklzxcvbnm';

// These tables map what a US layout types while modifiers are held to the label of the key.
const SHIFTED = pairCharacters('!@#$%^&*()_+{}:"|<>?', SYMBOL_KEYS);
const WINDOWS_LABELS = new Map(SHIFTED);
const MAC_LABELS = new Map([
  ...SHIFTED,
  // With Option
  ...pairCharacters('¡™£¢∞§¶•ªº–≠“‘…æ«≤≥÷', SYMBOL_KEYS),
  ...pairCharacters('œ∑ ®†¥  øπåß∂ƒ©˙∆˚¬Ω≈ç√∫ µ', LETTER_KEYS),
  // With Option and Shift
  ...pairCharacters('⁄€‹›ﬁﬂ‡°·‚—±”’ÚÆ»¯˘¿', SYMBOL_KEYS),
  ...pairCharacters('Œ„´‰ˇÁ¨ˆØ∏ÅÍÎÏ˝ÓÔ\uF8FFÒ¸˛Ç◊ı˜Â', LETTER_KEYS),
  ...Object.entries({ Meta: '⌘', Alt: '⌥', Shift: '⇧', CapsLock: '⇪', Control: '⌃', Escape: '⎋' }),
]);

function getAcceleratorKey(code: string, isMac: boolean): string | undefined {
  // Windows reserves its logo key for the system's own shortcuts.
  if (code === 'MetaLeft' || code === 'MetaRight') return isMac ? 'command' : undefined;
  const name = CODE_PATTERNS.map((pattern) => pattern.exec(code)?.[1]).find(Boolean);
  return name?.toLowerCase() ?? SYMBOL_KEY_NAMES[code];
}

/** Describes the key of a keyboard event. Returns undefined if the key can't be part of a shortcut. */
export function captureKey(
  { key, code }: { key: string; code: string },
  isMac: boolean,
): DesktopKeyCapture | undefined {
  // Shortcuts are registered by the letter that a key types, which differs from its code on many layouts.
  const acceleratorKey = /^[a-z]$/i.test(key) ? key.toLowerCase() : getAcceleratorKey(code, isMac);
  if (!acceleratorKey) return undefined;
  const typed = key.normalize('NFC');
  // The lookup must come before lower-casing, which would turn characters such as "Ω" into unknown ones.
  let displayText = (isMac ? MAC_LABELS : WINDOWS_LABELS).get(typed) ?? typed.toLocaleLowerCase();
  if (/\s/.test(typed)) displayText = 'space';
  // A dead key, such as Option+E, types nothing until the next key is pressed.
  else if (typed === 'Dead') displayText = acceleratorKey;
  return { displayText, acceleratorKey, keyEventCode: code };
}
