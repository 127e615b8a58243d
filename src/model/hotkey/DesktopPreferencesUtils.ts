import {
  DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS,
  DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS,
} from '../config/storageKeys';
import { PlatformOs } from '../enums/PlatformOs';
import { PlatformConfig } from '../PlatformConfig';

/** One key of a keyboard shortcut. */
export interface DesktopKeyCapture {
  readonly displayText: string;
  /** The key's name in an accelerator string, such as "control". */
  readonly acceleratorKey: string;
  /** The key's `KeyboardEvent.code`, such as "ControlLeft". */
  readonly keyEventCode: string;
}

type Hotkey = readonly DesktopKeyCapture[];

interface Store {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
}

const KEY_A = { displayText: 'a', acceleratorKey: 'a', keyEventCode: 'KeyA' };

const DEFAULT_DESKTOP_NEW_TASK_HOTKEY_MAC: Hotkey = [
  { displayText: '⌥', acceleratorKey: 'alt', keyEventCode: 'AltLeft' },
  { displayText: '⌘', acceleratorKey: 'command', keyEventCode: 'MetaLeft' },
  KEY_A,
];

const DEFAULT_DESKTOP_NEW_TASK_HOTKEY_WINDOWS: Hotkey = [
  { displayText: 'alt', acceleratorKey: 'alt', keyEventCode: 'AltLeft' },
  { displayText: 'control', acceleratorKey: 'control', keyEventCode: 'ControlLeft' },
  KEY_A,
];

/** A shortcut must include at least one key that is not in this list. */
const MODIFIER_AND_NAVIGATION_KEY =
  /^(alt|shift|capslock|control|escape|command|left|right|up|down|delete|home|end|pageup|pagedown|numlock)$/;

function isKeyCapture(value: Partial<DesktopKeyCapture> | null | undefined): boolean {
  return [value?.displayText, value?.acceleratorKey, value?.keyEventCode].every(
    (field) => typeof field === 'string',
  );
}

function isValidNewTaskHotkey(value: unknown): value is Hotkey {
  return (
    Array.isArray(value) &&
    value.every(isKeyCapture) &&
    value.some(({ acceleratorKey }) => !MODIFIER_AND_NAVIGATION_KEY.test(acceleratorKey))
  );
}

/** `acceleratorKey` is stored as `electronKey`. Both are read, because some versions wrote the former. */
function parseHotkey(text: string | null): unknown {
  try {
    return JSON.parse(text ?? '').map(({ electronKey, ...key }: Record<string, unknown>) => ({
      acceleratorKey: electronKey,
      ...key,
    }));
  } catch {
    // Nothing is stored, or the value is not an array of keys.
    return undefined;
  }
}

/**
 * Reads and writes the new-task window's shortcut in the settings store. Used by the main process and pages.
 */
export const DesktopPreferencesUtils = {
  isValidNewTaskHotkey,

  getNewTaskHotkey(store: Store): Hotkey {
    const stored = parseHotkey(store.getItem(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS));
    if (isValidNewTaskHotkey(stored)) return stored;
    return PlatformConfig.os === PlatformOs.WINDOWS
      ? DEFAULT_DESKTOP_NEW_TASK_HOTKEY_WINDOWS
      : DEFAULT_DESKTOP_NEW_TASK_HOTKEY_MAC;
  },

  setNewTaskHotkey(store: Store, hotkey: Hotkey): void {
    if (!isValidNewTaskHotkey(hotkey)) throw new Error('setNewTaskHotkey(): the key combination is invalid');
    const stored = hotkey.map(({ acceleratorKey, ...key }) => ({ ...key, electronKey: acceleratorKey }));
    store.setItem(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_LS, JSON.stringify(stored));
  },

  getNewTaskToggleHotkey(store: Store): boolean {
    return (store.getItem(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS) ?? '1') === '1';
  },

  setNewTaskToggleHotkey(store: Store, isOn: boolean): void {
    store.setItem(DESKTOP_PREFERENCES_NEW_TASK_HOTKEY_TOGGLE_LS, isOn ? '1' : '0');
  },
};
