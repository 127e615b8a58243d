import { getOutsideOrigin } from '../../model/config/getOutsideOrigin';
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import type { ShellApp, ShellWindow } from '../../platform/DesktopShell';
import { isTrustedAppOrigin } from '../pages/isTrustedAppOrigin';

/** The file pickers of these sites need to open as child windows. */
const CHILD_WINDOW_SITES = ['dropbox', 'box'] as const;

/** Blocks navigation away from the main page, and opens web links in the system browser. */
export function prevetWebContentsUrlsNavigate(window: ShellWindow, app: ShellApp): void {
  const { DESKTOP_URI } = DesktopConfig;
  window.setNavigationRule((url) => url === DESKTOP_URI || url === `${DESKTOP_URI}/`);
  window.setChildWindowRule((url) => {
    if (CHILD_WINDOW_SITES.some((site) => url.startsWith(`${getOutsideOrigin(site)}/`))) return 'child';
    // The user has clicked a link to another screen with the middle button or with Control held.
    if (isTrustedAppOrigin(url)) return 'refuse';
    if (/^https?:\/\//.test(url)) void app.openExternal(url);
    return 'refuse';
  });
}
