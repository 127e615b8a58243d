import type { OpenPageConnection } from './openPageConnection';

/** Asked before an own page opens a window. */
export const MAY_OPEN_WINDOW = 'shell:may-open-window';

/**
 * Makes a browser's page behave like an application's: it reports focus, theme and displays, and takes from the user
 * what only a browser has.
 *
 * Its source is sent into the page, so it uses nothing from outside its own body.
 */
export function watchPage(
  { channel, sendToShell }: OpenPageConnection,
  { mayOpenWindow, isHeadless }: { mayOpenWindow: string; isHeadless: boolean },
): void {
  const darkTheme = matchMedia('(prefers-color-scheme: dark)');
  function reportDisplaySettings(): void {
    const { width, height, availWidth, availHeight } = screen;
    // Chromium has them, the standard doesn't.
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

  // Chromium has no global shortcuts: they work while one of our windows has the focus.
  function reportShortcut(event: KeyboardEvent): void {
    const held = { alt: event.altKey, control: event.ctrlKey, command: event.metaKey };
    const modifiers = Object.entries(held).flatMap(([name, isHeld]) => (isHeld ? [name] : []));
    // On Windows, AltGr types letters and reads as Control with Alt.
    if (modifiers.length === 0 || !event.isTrusted || event.repeat || event.getModifierState('AltGraph'))
      return;
    const key = /^[a-z]$/i.test(event.key) ? event.key : event.code.replace(/^(Key|Digit|Arrow)/, '');
    sendToShell(['keys', [...modifiers, ...(event.shiftKey ? ['shift'] : []), key.toLowerCase()]]);
  }
  addEventListener('keydown', reportShortcut, { capture: true });

  // Chromium shows a window before anybody can refuse it, so the page asks first.
  const mayOpen = (url: string): boolean =>
    channel.read(mayOpenWindow, new URL(url, document.baseURI).href) === true;
  const openWindow = window.open.bind(window);
  window.open = (url = 'about:blank', ...rest) => (mayOpen(String(url)) ? openWindow(url, ...rest) : null);
  function refuseLink(event: MouseEvent): void {
    const link = event.composedPath().find((target) => target instanceof HTMLAnchorElement);
    if (event.button === 2 || !link?.href || event.defaultPrevented || link.hasAttribute('download')) return;
    const isNewWindow = event.button === 1 || event.ctrlKey || event.metaKey || event.shiftKey;
    const hasOwnWindow = link.target !== '' && link.target !== '_self' && link.target !== '_top';
    if ((isNewWindow || hasOwnWindow) && !mayOpen(link.href)) event.preventDefault();
  }
  addEventListener('click', refuseLink);
  addEventListener('auxclick', refuseLink);

  let isNavigating = false;
  navigation.addEventListener('navigate', (event) => {
    if (event.destination.sameDocument || event.downloadRequest !== null) return;
    // Mail links and the like would start another program.
    if (!/^https?:/.test(event.destination.url)) event.preventDefault();
    isNavigating = true;
    setTimeout(() => {
      isNavigating = false;
    });
  });
  if (isHeadless) return;

  document.addEventListener('visibilitychange', () => sendToShell(['visibility', !document.hidden]));

  // Chromium's menu stays where it cuts, copies, pastes and saves; elsewhere it has only a browser's entries.
  addEventListener('contextmenu', (event) => {
    const { target } = event;
    const needsMenu = target instanceof Element && target.matches(':read-write, img, video, audio');
    if (!needsMenu && getSelection()?.isCollapsed !== false) event.preventDefault();
  });

  // Chromium asks the shell before it closes a window only when the page objects.
  addEventListener('beforeunload', (event) => {
    sendToShell(['unload', isNavigating]);
    if (!isNavigating) event.preventDefault();
  });

  // Reload, new window, developer tools and other keys that belong to a browser.
  const BROWSER_KEYS = /^(F5|F12|(Control|Meta)\+(Shift\+)?[HJNORSTU]|(Control|Meta)\+Shift\+[CI])$/;
  addEventListener('keydown', (event) => {
    const modifiers = [event.ctrlKey && 'Control', event.metaKey && 'Meta', event.shiftKey && 'Shift'];
    const key = event.key.length === 1 ? event.key.toUpperCase() : event.key;
    if (BROWSER_KEYS.test([...modifiers.filter(Boolean), key].join('+'))) event.preventDefault();
  });
}
