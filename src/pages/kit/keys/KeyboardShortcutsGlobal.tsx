import { KeyboardShortcutsScope, type KeyboardShortcutsScopeProps } from './KeyboardShortcutsScope';

/** Shortcuts that work wherever the focus is, as long as this is shown and nothing overrides them. */
export function KeyboardShortcutsGlobal(props: KeyboardShortcutsScopeProps) {
  return <KeyboardShortcutsScope {...props} type="global" />;
}
