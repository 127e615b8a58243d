/*
 * Builds the tray with a click handler and a menu that differ by platform. The exported function
 * picks one of two builders, and both hand the tray callbacks instead of values. Whether the user
 * is ready and which settings are checked is therefore read when a callback runs, not when the
 * tray is created.
 */
import type { DesktopShell } from '../../platform/DesktopShell';
import { QUIT_ITEM } from '../menus/menuBars';
import type { DesktopNewTaskModal } from '../newTask/DesktopNewTaskModal';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { createLaunchControlMenu } from './createLaunchControlMenu';
import { DesktopTray } from './DesktopTray';

interface Options {
  shell: DesktopShell;
  storage: DesktopStorageMain;
  newTaskModal: Pick<DesktopNewTaskModal, 'open' | 'close' | 'toggle'>;
  isUserReady(): boolean;
  onOpenMainWindow(): void;
  onPreferences(): void;
}

/** On Windows, a left click toggles the new-task window and a right click opens the menu. */
function createDesktopWindowsTray(options: Options): DesktopTray {
  const { shell, storage, newTaskModal, isUserReady, onOpenMainWindow } = options;
  // Until the user is ready, a click opens the main window instead of the new-task window. The
  // check is inside the callback, so a tray created before login still reacts correctly
  // afterwards.
  const tray = DesktopTray.create(shell, () => (isUserReady() ? newTaskModal.toggle() : onOpenMainWindow()));
  tray.setMenu(() => [
    { label: 'Open Velmo', onClick: onOpenMainWindow },
    { label: 'Preferences', onClick: options.onPreferences },
    { type: 'separator' },
    createLaunchControlMenu(shell.app, storage),
    QUIT_ITEM,
  ]);
  return tray;
}

/** On macOS, a click opens the menu. The new-task window is closed so that it doesn't cover the menu. */
function createDesktopMacOsTray(options: Options): DesktopTray {
  const { shell, storage, newTaskModal, isUserReady, onOpenMainWindow } = options;
  const tray = DesktopTray.create(shell, () => newTaskModal.close());
  // `isEnabled` is a plain boolean, so it is as fresh as the last call of this function.
  tray.setMenu(() => [
    { label: 'Add new task', isEnabled: isUserReady(), onClick: () => newTaskModal.open() },
    { label: 'Open Velmo', onClick: onOpenMainWindow },
    createLaunchControlMenu(shell.app, storage),
    { type: 'separator' },
    QUIT_ITEM,
  ]);
  return tray;
}

/**
 * Every platform other than `darwin` gets the Windows variant, Linux included.
 */
export function createDesktopTray(options: Options): DesktopTray {
  return options.shell.platform === 'darwin'
    ? createDesktopMacOsTray(options)
    : createDesktopWindowsTray(options);
}
