import type { DesktopShell, Size } from '../../platform/DesktopShell';

/** On macOS the window has one more row. */
export function getPreferencesWindowSize(platform: DesktopShell['platform']): Size {
  return { width: 600, height: platform === 'darwin' ? 480 : 400 };
}
