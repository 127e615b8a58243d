import { splitAccelerator } from '../splitAccelerator';

const MOD = { alt: 1, control: 2, altgr: 3, shift: 4, super: 8 };
/** Without it, a held key would toggle the new-task window again and again. */
const MOD_NOREPEAT = 0x4000;

const VIRTUAL_KEYS = new Map(
  Object.entries({
    backspace: 0x08,
    tab: 0x09,
    return: 0x0d,
    enter: 0x0d,
    capslock: 0x14,
    escape: 0x1b,
    esc: 0x1b,
    space: 0x20,
    pageup: 0x21,
    pagedown: 0x22,
    end: 0x23,
    home: 0x24,
    left: 0x25,
    up: 0x26,
    right: 0x27,
    down: 0x28,
    printscreen: 0x2c,
    insert: 0x2d,
    delete: 0x2e,
    nummult: 0x6a,
    numadd: 0x6b,
    numsub: 0x6d,
    numdec: 0x6e,
    numdiv: 0x6f,
    numlock: 0x90,
    scrolllock: 0x91,
    volumemute: 0xad,
    volumedown: 0xae,
    volumeup: 0xaf,
    medianexttrack: 0xb0,
    mediaprevioustrack: 0xb1,
    mediastop: 0xb2,
    mediaplaypause: 0xb3,
    plus: 0xbb,
  }),
);
const VK_NUMPAD0 = 0x60;
const VK_F1 = 0x70;

/** Returns the virtual key that types the character in its low byte, or -1 if the layout has none. */
type ScanCharacter = (characterCode: number) => number;

/** Converts an accelerator to the parameters of `RegisterHotKey`. Returns undefined for an unknown key. */
export function toHotkey(
  accelerator: string,
  scanCharacter: ScanCharacter,
): { modifiers: number; key: number } | undefined {
  const parts = splitAccelerator(accelerator, MOD);
  const key = parts && findVirtualKey(parts.key, scanCharacter);
  return parts && key ? { modifiers: parts.modifiers | MOD_NOREPEAT, key } : undefined;
}

function findVirtualKey(name: string, scanCharacter: ScanCharacter): number | undefined {
  // Letters and digits have the same virtual key on every layout, also where they cannot be typed.
  if (/^[a-z\d]$/.test(name)) return name.toUpperCase().charCodeAt(0);
  if (/^f\d+$/.test(name)) return VK_F1 + Number(name.slice(1)) - 1;
  if (/^num\d$/.test(name)) return VK_NUMPAD0 + Number(name.slice(3));
  if (name.length > 1) return VIRTUAL_KEYS.get(name);
  const scanned = scanCharacter(name.charCodeAt(0));
  return scanned === -1 ? undefined : scanned & 0xff;
}
