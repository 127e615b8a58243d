import { useStableCallback } from '../../kit/hooks/useStableCallback';
import type { KeyboardShortcutHandler } from '../../kit/keys/KeyboardShortcutEntry';
import { useKeyboardShortcut } from '../../kit/keys/useKeyboardShortcut';
import { GLOBAL_KEYBOARD_SHORTCUTS, type GlobalShortcutName } from './GLOBAL_KEYBOARD_SHORTCUTS';

/** Returns an entry for `KeyboardShortcutsGlobal` that does not fire inside an editable element. */
export function useGlobalShortcut(name: GlobalShortcutName, run: () => void) {
  const handler: KeyboardShortcutHandler = ({ isInEditable }) => (isInEditable ? 'not-handled' : run());
  return useKeyboardShortcut(GLOBAL_KEYBOARD_SHORTCUTS[name], useStableCallback(handler));
}
