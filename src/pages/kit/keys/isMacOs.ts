/** Shortcuts are written once: "super" is Command on a Mac and Control elsewhere. */
export function isMacOs(): boolean {
  return navigator.platform.startsWith('Mac');
}
