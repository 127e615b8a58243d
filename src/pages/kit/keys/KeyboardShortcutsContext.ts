import { createContext } from 'react';
import { type KeyboardShortcutsRegistrar, KeyboardShortcutsRegistry } from './KeyboardShortcutsRegistry';

/**
 * Defaults to the page's single registry, so no provider is needed. Inside a scope, the value is a registrar
 * that nests new scopes under that scope.
 */
export const KeyboardShortcutsContext = createContext<KeyboardShortcutsRegistrar | undefined>(
  typeof window === 'undefined' ? undefined : KeyboardShortcutsRegistry.create(window),
);

/** True inside a popup that is closing, so that a second Escape reaches the layer beneath it. */
export const KeyboardShortcutsPausedContext = createContext(false);
