import type { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import type { DesktopShell, ShellWindow, WindowOptions } from '../../platform/DesktopShell';
import { getBrowserWindowBackgroundColor } from './getBrowserWindowBackgroundColor';
import { prevetWebContentsUrlsNavigate } from './prevetWebContentsUrlsNavigate';

/** Creates a window for one of the application's pages, with the theme's background and the navigation guard. */
export async function createPageWindow(
  shell: DesktopShell,
  theme: UserSettingsTheme | undefined,
  options: WindowOptions,
): Promise<ShellWindow> {
  const backgroundColor = getBrowserWindowBackgroundColor(shell.theme.prefersDark, theme);
  const window = await shell.createWindow({ ...options, ...(backgroundColor && { backgroundColor }) });
  prevetWebContentsUrlsNavigate(window, shell.app);
  return window;
}
