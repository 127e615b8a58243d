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

const isKey = (text: string): boolean => NAMED_KEY.test(text) || /^[!-~]$/.test(text);

/** Whether the text is a valid global shortcut: modifiers and a key in any order, joined by "+". */
export function isAccelerator(text: string): boolean {
  const parts = text.toLowerCase().split('+');
  return parts.some(isKey) && parts.every((part) => MODIFIERS.has(part) || isKey(part));
}
