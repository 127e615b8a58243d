import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import type { ShellApp, ShellWindow } from '../../platform/DesktopShell';

/** The file choosers of these sites run in windows of their own. */
const CHILD_WINDOW_PREFIXES = ['https://www.dropbox.com/', 'https://account.box.com/'];

/** Keeps a window on the application's main page, and sends all other links to the system's browser. */
export function prevetWebContentsUrlsNavigate(window: ShellWindow, app: ShellApp): void {
  const { DESKTOP_URI } = DesktopConfig;
  window.setNavigationRule((url) => url === DESKTOP_URI || url === `${DESKTOP_URI}/`);
  window.setChildWindowRule((url) => {
    if (CHILD_WINDOW_PREFIXES.some((prefix) => url.startsWith(prefix))) return 'child';
    if (/^https?:\/\//.test(url)) void app.openExternal(url);
    return 'refuse';
  });
}
