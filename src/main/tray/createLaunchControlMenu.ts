/*
 * Builds the tray's submenu for start-up behaviour and reads back the stored start-up mode. Launch
 * on login is kept by the system through `app`, while the mode is kept in the application's own
 * storage.
 */
import type { MenuItem, ShellApp } from '../../platform/DesktopShell';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import { DESKTOP_STARTUP_MODE_LS } from '../storage/storeKeys';

type StartupMode = 'default' | 'hidden';

/**
 * A missing or unknown stored value counts as `default`, so exactly one of the two radio items is
 * checked.
 */
export function getStartupMode(storage: DesktopStorageMain): StartupMode {
  return storage.getItem(DESKTOP_STARTUP_MODE_LS) === 'hidden' ? 'hidden' : 'default';
}

/** Creates the submenu with the launch-on-login and start-up settings. */
export function createLaunchControlMenu(app: ShellApp, storage: DesktopStorageMain): MenuItem {
  const createModeItem = (label: string, mode: StartupMode): MenuItem => ({
    label,
    type: 'radio',
    isChecked: getStartupMode(storage) === mode,
    onClick: () => storage.setItem(DESKTOP_STARTUP_MODE_LS, mode),
  });
  return {
    label: 'Launch control',
    type: 'submenu',
    submenu: [
      {
        label: 'Launch on login',
        type: 'checkbox',
        isChecked: app.getLoginItem().openAtLogin,
        // Reads the login item again instead of using the `isChecked` captured when the menu was
        // built. If it is off, `isOn` becomes true and both flags are switched on together; the
        // next click clears both.
        onClick: () => {
          const isOn = !app.getLoginItem().openAtLogin;
          app.setLoginItem({ openAtLogin: isOn, openAsHidden: isOn });
        },
      },
      { type: 'separator' },
      createModeItem('Show immediately', 'default'),
      createModeItem('Keep in background', 'hidden'),
    ],
  };
}
