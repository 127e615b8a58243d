const MODIFIERS: Readonly<Record<string, readonly [mac: string, other: string]>> = {
  super: ['⌘', 'control'],
  'alt^': ['⌃', 'alt'],
  alt: ['⌥', 'alt'],
  shift: ['⇧', 'shift'],
};

/** The keys of a shortcut's text as the system's keyboards name them. */
export function getKeyLabels(shortcut: string, isMac: boolean): string[] {
  return shortcut.split(/\s+/).map((token) => MODIFIERS[token]?.[isMac ? 0 : 1] ?? token);
}
