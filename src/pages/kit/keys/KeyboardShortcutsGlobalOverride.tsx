import { KeyboardShortcutsScope, type KeyboardShortcutsScopeProps } from './KeyboardShortcutsScope';

/** While mounted, disables all shortcuts except its own and its children's. Use it for dialogs and menus. */
export function KeyboardShortcutsGlobalOverride(props: KeyboardShortcutsScopeProps) {
  return <KeyboardShortcutsScope {...props} type="global-override" />;
}
