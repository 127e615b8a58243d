import type { NativeDesktop, NativeDesktopOptions } from '../NativeDesktop';
import { LaunchAgent } from './LaunchAgent';

/**
 * macOS has no tray, global hotkey or hidden windows here, because they would need a keyboard hook or a
 * helper program. Notifications and the lock state come from Chromium.
 */
export function createMacDesktop({ launchCommand }: NativeDesktopOptions): NativeDesktop {
  return { loginItem: new LaunchAgent(launchCommand), destroy() {} };
}
