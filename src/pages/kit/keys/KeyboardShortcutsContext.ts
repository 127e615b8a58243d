import { createContext } from 'react';
import { type KeyboardShortcutsRegistrar, KeyboardShortcutsRegistry } from './KeyboardShortcutsRegistry';

/** The page's one registry, so that no provider is needed; inside a scope, that scope's view of it. */
export const KeyboardShortcutsContext = createContext<KeyboardShortcutsRegistrar | undefined>(
  typeof window === 'undefined' ? undefined : KeyboardShortcutsRegistry.create(window),
);

/** True around what is closing: a second press of the closing key is meant for what lies beneath. */
export const KeyboardShortcutsPausedContext = createContext(false);
