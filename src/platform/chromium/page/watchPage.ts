import type { OpenPageConnection } from './openPageConnection';

/** The blocking read that a page sends before it opens a window. */
export const MAY_OPEN_WINDOW = 'shell:may-open-window';

/**
 * Makes a page behave like a desktop application: reports focus, theme and display changes to the shell, and
 * disables browser-only features such as reload shortcuts.
 *
 * This function's source is injected into pages, so it must not reference anything outside its own body.
 */
export function watchPage(
  { channel, sendToShell }: OpenPageConnection,
  { mayOpenWindow, isHeadless }: { mayOpenWindow: string; isHeadless: boolean },
): void {
  const darkTheme = matchMedia('(prefers-color-scheme: dark)');
  function reportDisplaySettings(): void {
    const { width, height, availWidth, availHeight } = screen;
    // These properties are non-standard, but Chromium supports them.
    const { availLeft: x = 0, availTop: y = 0 } = screen as { availLeft?: number; availTop?: number };
    sendToShell([
      'display',
      {
        prefersDark: darkTheme.matches,
        display: { x, y, width, height },
        workArea: { x, y, width: availWidth, height: availHeight },
      },
    ]);
  }
  reportDisplaySettings();
  darkTheme.addEventListener('change', reportDisplaySettings);
  (screen as Screen & EventTarget).addEventListener('change', reportDisplaySettings);
  addEventListener('focus', () => sendToShell(['focus']));
  addEventListener('blur', () => sendToShell(['blur']));

  // Chromium has no global shortcuts, so they only work while one of the application's windows is focused.
  function reportShortcut(event: KeyboardEvent): void {
    const held = { alt: event.altKey, control: event.ctrlKey, command: event.metaKey };
    const modifiers = Object.entries(held).flatMap(([name, isHeld]) => (isHeld ? [name] : []));
    // On Windows, AltGr is reported as Control+Alt but is used to type characters.
    if (modifiers.length === 0 || !event.isTrusted || event.repeat || event.getModifierState('AltGraph'))
      return;
    const key = /^[a-z]$/i.test(event.key) ? event.key : event.code.replace(/^(Key|Digit|Arrow)/, '');
    sendToShell(['keys', [...modifiers, ...(event.shiftKey ? ['shift'] : []), key.toLowerCase()]]);
  }
  addEventListener('keydown', reportShortcut, { capture: true });

  // Chromium shows a new window before the shell can block it, so the page asks for permission first.
  const mayOpen = (url: string): boolean =>
    channel.read(mayOpenWindow, new URL(url, document.baseURI).href) === true;
  const openWindow = window.open.bind(window);
  window.open = (url = 'about:blank', ...rest) => (mayOpen(String(url)) ? openWindow(url, ...rest) : null);
  const MIDDLE_BUTTON = 1;
  const RIGHT_BUTTON = 2;
  function blockDisallowedLink(event: MouseEvent): void {
    const link = event.composedPath().find((target) => target instanceof HTMLAnchorElement);
    if (
      event.button === RIGHT_BUTTON ||
      !link?.href ||
      event.defaultPrevented ||
      link.hasAttribute('download')
    )
      return;
    const isNewWindow = event.button === MIDDLE_BUTTON || event.ctrlKey || event.metaKey || event.shiftKey;
    const hasOwnWindow = link.target !== '' && link.target !== '_self' && link.target !== '_top';
    if ((isNewWindow || hasOwnWindow) && !mayOpen(link.href)) event.preventDefault();
  }
  addEventListener('click', blockDisallowedLink);
  addEventListener('auxclick', blockDisallowedLink);

  let isNavigating = false;
  navigation.addEventListener('navigate', (event) => {
    if (event.destination.sameDocument || event.downloadRequest !== null) return;
    // Other schemes, such as mailto:, would launch another program.
    if (!/^https?:/.test(event.destination.url)) event.preventDefault();
    isNavigating = true;
    setTimeout(() => {
      isNavigating = false;
    });
  });
  if (isHeadless) return;

  document.addEventListener('visibilitychange', () => sendToShell(['visibility', !document.hidden]));

  // Keep Chromium's context menu only where it is useful: on editable fields, media and selected text.
  addEventListener('contextmenu', (event) => {
    const { target } = event;
    const needsMenu = target instanceof Element && target.matches(':read-write, img, video, audio');
    if (!needsMenu && getSelection()?.isCollapsed !== false) event.preventDefault();
  });

  // The shell can only intercept the closing of a window if the page cancels "beforeunload".
  addEventListener('beforeunload', (event) => {
    sendToShell(['unload', isNavigating]);
    if (!isNavigating) event.preventDefault();
  });

  // Browser shortcuts, such as those for reload, new window and developer tools.
  const BROWSER_KEYS = /^(F5|F12|(Control|Meta)\+(Shift\+)?[HJNORSTU]|(Control|Meta)\+Shift\+[CI])$/;
  addEventListener('keydown', (event) => {
    const modifiers = [event.ctrlKey && 'Control', event.metaKey && 'Meta', event.shiftKey && 'Shift'];
    const key = event.key.length === 1 ? event.key.toUpperCase() : event.key;
    if (BROWSER_KEYS.test([...modifiers.filter(Boolean), key].join('+'))) event.preventDefault();
  });
}
