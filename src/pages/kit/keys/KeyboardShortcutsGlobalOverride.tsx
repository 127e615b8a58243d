import { KeyboardShortcutsScope, type KeyboardShortcutsScopeProps } from './KeyboardShortcutsScope';

/** While it is shown, only its own shortcuts and those of its children work: for dialogs and open menus. */
export function KeyboardShortcutsGlobalOverride(props: KeyboardShortcutsScopeProps) {
  return <KeyboardShortcutsScope {...props} type="global-override" />;
}
