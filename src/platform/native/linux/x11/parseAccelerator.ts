/*
 * Turns an accelerator such as "Control+F5" into the keysym and modifier mask that X11 works with.
 * The shared splitter lower-cases the text, separates the modifiers and rejects anything but a
 * single key. The key's name is then matched against patterns for characters, function keys and
 * keypad digits, and last looked up in a table.
 */
import { splitAccelerator } from '../../splitAccelerator';

/** The X server's modifier bits. */
export const Modifier = { SHIFT: 1, CAPS_LOCK: 2, CONTROL: 4, ALT: 8, NUM_LOCK: 16, SUPER: 64, ALT_GR: 128 };

const MODIFIER_BITS = {
  shift: Modifier.SHIFT,
  control: Modifier.CONTROL,
  alt: Modifier.ALT,
  altgr: Modifier.ALT_GR,
  super: Modifier.SUPER,
};

const KEYSYMS = new Map(
  Object.entries({
    space: 0x20,
    plus: 0x2b,
    backspace: 0xff08,
    tab: 0xff09,
    return: 0xff0d,
    enter: 0xff0d,
    scrolllock: 0xff14,
    escape: 0xff1b,
    esc: 0xff1b,
    home: 0xff50,
    left: 0xff51,
    up: 0xff52,
    right: 0xff53,
    down: 0xff54,
    pageup: 0xff55,
    pagedown: 0xff56,
    end: 0xff57,
    printscreen: 0xff61,
    insert: 0xff63,
    numlock: 0xff7f,
    nummult: 0xffaa,
    numadd: 0xffab,
    numsub: 0xffad,
    numdec: 0xffae,
    numdiv: 0xffaf,
    capslock: 0xffe5,
    delete: 0xffff,
    volumedown: 0x1008ff11,
    volumemute: 0x1008ff12,
    volumeup: 0x1008ff13,
    mediaplaypause: 0x1008ff14,
    mediastop: 0x1008ff15,
    mediaprevioustrack: 0x1008ff16,
    medianexttrack: 0x1008ff17,
  }),
);
const KEYPAD_0 = 0xffb0;
const F1 = 0xffbe;

export interface XAccelerator {
  modifiers: number;
  keysym: number;
}

/** Returns undefined unless the accelerator consists of modifiers and exactly one known key. */
export function parseAccelerator(accelerator: string): XAccelerator | undefined {
  const parts = splitAccelerator(accelerator, MODIFIER_BITS);
  const keysym = parts && findKeysym(parts.key);
  return parts && keysym ? { keysym, modifiers: parts.modifiers } : undefined;
}

function findKeysym(key: string): number | undefined {
  // The keysym of an ASCII character is its code.
  if (/^[!-~]$/.test(key)) return key.charCodeAt(0);
  // F5 gives 0xffbe + 5 - 1 = 0xffc2. A lone "f" has already matched as a character.
  if (/^f\d+$/.test(key)) return F1 + Number(key.slice(1)) - 1;
  // For "num3" this is 0xffb0 + 3 = 0xffb3. Names such as "numadd" have no digit and fall through
  // to the table.
  if (/^num\d$/.test(key)) return KEYPAD_0 + Number(key.slice(3));
  return KEYSYMS.get(key);
}
