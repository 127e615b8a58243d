const MODIFIERS: Readonly<Record<string, readonly [mac: string, other: string]>> = {
  super: ['⌘', 'control'],
  'alt^': ['⌃', 'alt'],
  alt: ['⌥', 'alt'],
  shift: ['⇧', 'shift'],
};

/** Returns one label for each key of the shortcut, with modifiers named as on the platform's keyboards. */
export function getKeyLabels(shortcut: string, isMac: boolean): string[] {
  return shortcut.split(/\s+/).map((token) => MODIFIERS[token]?.[isMac ? 0 : 1] ?? token);
}
