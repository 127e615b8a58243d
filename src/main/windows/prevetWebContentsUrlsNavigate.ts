import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import type { ShellApp, ShellWindow } from '../../platform/DesktopShell';

/** The file pickers of these sites need to open as child windows. */
const CHILD_WINDOW_PREFIXES = ['https://www.dropbox.com/', 'https://account.box.com/'];

/** Blocks navigation away from the main page, and opens web links in the system browser. */
export function prevetWebContentsUrlsNavigate(window: ShellWindow, app: ShellApp): void {
  const { DESKTOP_URI } = DesktopConfig;
  window.setNavigationRule((url) => url === DESKTOP_URI || url === `${DESKTOP_URI}/`);
  window.setChildWindowRule((url) => {
    if (CHILD_WINDOW_PREFIXES.some((prefix) => url.startsWith(prefix))) return 'child';
    if (/^https?:\/\//.test(url)) void app.openExternal(url);
    return 'refuse';
  });
}
