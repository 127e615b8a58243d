const MODIFIERS = new Set([
  'alt',
  'altgr',
  'option',
  'shift',
  'control',
  'ctrl',
  'command',
  'cmd',
  'commandorcontrol',
  'cmdorctrl',
  'meta',
  'super',
]);

const NAMED_KEY =
  /^(f([1-9]|1\d|2[0-4])|plus|space|tab|capslock|numlock|scrolllock|backspace|delete|insert|return|enter|up|down|left|right|home|end|pageup|pagedown|escape|esc|volumeup|volumedown|volumemute|medianexttrack|mediaprevioustrack|mediastop|mediaplaypause|printscreen|num(\d|dec|add|sub|mult|div))$/;

/** Whether a desktop could take this text as a global shortcut: modifiers and one key, joined by "+". */
export function isAccelerator(text: string): boolean {
  const keys = text.toLowerCase().split('+');
  const key = keys.at(-1) ?? '';
  const isKey = NAMED_KEY.test(key) || /^[!-~]$/.test(key);
  return isKey && keys.slice(0, -1).every((modifier) => MODIFIERS.has(modifier));
}
