export type ModifierName = 'shift' | 'control' | 'alt' | 'altgr' | 'super';

/** "CommandOrControl" means Control here, because macOS has no global shortcuts. */
const MODIFIERS = new Map<string, ModifierName>([
  ['shift', 'shift'],
  ['control', 'control'],
  ['ctrl', 'control'],
  ['commandorcontrol', 'control'],
  ['cmdorctrl', 'control'],
  ['alt', 'alt'],
  ['option', 'alt'],
  ['altgr', 'altgr'],
  ['command', 'super'],
  ['cmd', 'super'],
  ['meta', 'super'],
  ['super', 'super'],
]);

/**
 * Returns the key's lower-case name and the modifiers as a mask of the given bits. Returns undefined unless
 * the accelerator consists of modifiers and exactly one key.
 */
export function splitAccelerator(
  accelerator: string,
  bits: Record<ModifierName, number>,
): { modifiers: number; key: string } | undefined {
  const keys: string[] = [];
  let modifiers = 0;
  for (const name of accelerator.toLowerCase().split('+')) {
    const modifier = MODIFIERS.get(name);
    if (modifier) modifiers |= bits[modifier];
    else keys.push(name);
  }
  const [key] = keys;
  return key && keys.length === 1 ? { modifiers, key } : undefined;
}
