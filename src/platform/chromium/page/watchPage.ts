import type { OpenPageConnection } from './openPageConnection';

/** The blocking read that a page sends before it opens a window. */
export const MAY_OPEN_WINDOW = 'shell:may-open-window';

/**
 * Makes a page behave like a desktop application: reports focus, theme, display and network changes to the shell, and
 * disables browser-only features such as the context menu.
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
  addEventListener('online', () => sendToShell(['online']));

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

  // Chromium's context menu always offers the developer tools, so it is never shown.
  addEventListener('contextmenu', (event) => event.preventDefault(), { capture: true });

  // The shell can only intercept the closing of a window if the page cancels "beforeunload".
  addEventListener('beforeunload', (event) => {
    sendToShell(['unload', isNavigating]);
    if (!isNavigating) event.preventDefault();
  });
}
