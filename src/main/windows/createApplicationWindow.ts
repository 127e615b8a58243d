import type { UserSettingsTheme } from '../../model/enums/UserSettingsTheme';
import { DesktopConfig } from '../../model/ipc/DesktopConfig';
import type { DesktopShell, ShellWindow } from '../../platform/DesktopShell';
import { createPageWindow } from './createPageWindow';

const MIN_WIDTH = 1024;
const MIN_HEIGHT = 400;
const MAX_WIDTH = 1280;
const MAX_HEIGHT = 800;

/** Creates the main window hidden. The caller shows it when the page is ready. */
export function createApplicationWindow(
  shell: DesktopShell,
  theme: UserSettingsTheme | undefined,
): Promise<ShellWindow> {
  const workArea = shell.screen.primaryWorkArea();
  return createPageWindow(shell, theme, {
    url: DesktopConfig.DESKTOP_URI,
    title: 'Velmo',
    // A scaled display can be narrower than the least width.
    minWidth: Math.min(MIN_WIDTH, workArea.width),
    minHeight: MIN_HEIGHT,
    width: Math.min(MAX_WIDTH, workArea.width),
    height: Math.min(MAX_HEIGHT, workArea.height),
    isShown: false,
  });
}
