import type { NativeDesktop, NativeDesktopOptions } from '../NativeDesktop';
import { createRunEntry } from './createRunEntry';
import { MessageThread } from './MessageThread';
import { Win32Windows } from './Win32Windows';
import { WindowsShortcuts } from './WindowsShortcuts';
import { WindowsTray } from './WindowsTray';

/** The build puts the message loop's entry point one folder above this module's chunk. */
const MESSAGE_LOOP_SCRIPT = '../messageLoop.js';

/** Notifications and the lock state come from Chromium. */
export async function createWindowsDesktop({ launchCommand }: NativeDesktopOptions): Promise<NativeDesktop> {
  const thread = await MessageThread.start(new URL(MESSAGE_LOOP_SCRIPT, import.meta.url));
  return {
    createTray: (options) => WindowsTray.create(thread, options),
    shortcuts: WindowsShortcuts.create(thread),
    windows: new Win32Windows(),
    loginItem: createRunEntry(launchCommand),
    destroy: () => thread.stop(),
  };
}
