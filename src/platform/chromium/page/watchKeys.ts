import type { OpenPageConnection } from './openPageConnection';

/**
 * Reports key combinations to the shell, and keeps keys from opening the browser's own features.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function watchKeys(
  { sendToShell }: OpenPageConnection,
  symbolKeyNames: Readonly<Record<string, string>>,
): void {
  // The browser's shortcuts follow the real system, not the one that the application imitates.
  const isMac = navigator.platform.startsWith('Mac');
  /** Help, find, reload, focus the toolbar, caret browsing and the developer tools. */
  const BROWSER_FUNCTION_KEYS = /^f(1|3|5|6|7|10|12)$/;
  /** With Command or Control, the letters for editing and closing are the only ones left to the browser. */
  const KEPT_LETTERS = isMac ? /^[achvwxz]$/ : /^[acvwxyz]$/;
  const KEPT_SHIFTED_LETTERS = /^[vz]$/;

  /** Falls back to the key's position on layouts without Latin letters. */
  function getKeyName({ key, code, shiftKey }: KeyboardEvent): string {
    const isPunctuation = /^[!-*,-~]$/.test(key) && !shiftKey && !/^(Digit|Numpad)/.test(code);
    if (/^[a-z]$/i.test(key) || isPunctuation) return key.toLowerCase();
    return symbolKeyNames[code] ?? code.replace(/^(Key|Digit|Numpad|Arrow)/, '').toLowerCase();
  }

  function isInTextField(event: KeyboardEvent): boolean {
    const isField = (target: EventTarget) =>
      target instanceof Element && target.matches('input, textarea, [contenteditable]');
    return event.composedPath().some(isField);
  }

  function isBrowserShortcut(event: KeyboardEvent): boolean {
    const key = getKeyName(event);
    const { altKey, ctrlKey, metaKey, shiftKey } = event;
    // Shift+F10 opens the page's context menu.
    if (BROWSER_FUNCTION_KEYS.test(key)) return !(shiftKey && key === 'f10');
    // The task manager and the home page.
    if ((shiftKey && key === 'escape') || (altKey && key === 'home')) return true;
    if (!(isMac ? metaKey : ctrlKey && !altKey)) return false;
    // The dialog that deletes browsing data.
    if (shiftKey && (key === 'delete' || key === 'backspace')) return true;
    // Outside a text field, this would select every text in the window.
    if (key === 'a' && !isInTextField(event)) return true;
    return /^[a-z,]$/.test(key) && !(shiftKey || altKey ? KEPT_SHIFTED_LETTERS : KEPT_LETTERS).test(key);
  }

  /** The page ignores cancelled events, so this waits until the last of its listeners has run. */
  function cancelAfterPage(event: KeyboardEvent): void {
    for (const target of event.composedPath()) {
      const cancel = (current: Event) => {
        if (current === event && (target === window || event.cancelBubble)) event.preventDefault();
      };
      target.addEventListener('keydown', cancel, { once: true });
    }
  }

  // These combinations operate the menu bar, and the global shortcuts where the system doesn't offer any.
  function reportShortcut(event: KeyboardEvent): void {
    const held = { alt: event.altKey, control: event.ctrlKey, command: event.metaKey };
    const modifiers = Object.entries(held).flatMap(([name, isHeld]) => (isHeld ? [name] : []));
    const key = getKeyName(event);
    const isTyping = modifiers.length === 0 && !/^f\d/.test(key);
    if (isTyping || event.repeat) return;
    sendToShell(['keys', [...modifiers, ...(event.shiftKey ? ['shift'] : []), key]]);
  }

  function handleKeyDown(event: KeyboardEvent): void {
    // Autofill dispatches events without a key. On Windows, AltGr counts as Control+Alt but types characters.
    if (!event.isTrusted || !event.key || event.getModifierState('AltGraph')) return;
    reportShortcut(event);
    if (isBrowserShortcut(event)) cancelAfterPage(event);
  }
  addEventListener('keydown', handleKeyDown, { capture: true });
}
