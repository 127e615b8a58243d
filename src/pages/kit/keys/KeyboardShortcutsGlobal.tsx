import { KeyboardShortcutsScope, type KeyboardShortcutsScopeProps } from './KeyboardShortcutsScope';

/**
 * Registers shortcuts that work wherever the focus is, unless a `KeyboardShortcutsGlobalOverride` elsewhere
 * disables them. Use this for screens, and the override for dialogs and menus.
 */
export function KeyboardShortcutsGlobal(props: KeyboardShortcutsScopeProps) {
  return <KeyboardShortcutsScope {...props} type="global" />;
}
