import type { MenuItem } from '../../platform/DesktopShell';

const SEPARATOR: MenuItem = { type: 'separator' };

export const QUIT_ITEM: MenuItem = { label: 'Quit', role: 'quit' };

const withRoles = (...roles: string[]): MenuItem[] => roles.map((role) => ({ role }));

const EDIT_MENU: MenuItem = {
  label: 'Edit',
  submenu: [
    ...withRoles('undo', 'redo'),
    SEPARATOR,
    ...withRoles('cut', 'copy', 'paste', 'delete', 'selectAll'),
  ],
};

/** The default accelerator of the "zoomIn" role needs Shift on most keyboards. */
const ZOOM_ITEMS = [
  { role: 'zoomIn', accelerator: 'CommandOrControl+=' },
  ...withRoles('zoomOut', 'resetZoom'),
];

interface MenuBarActions {
  onPreferencesClick(): void;
}

export function createDesktopMacOsMenuBar({ onPreferencesClick }: MenuBarActions): MenuItem[] {
  const preferences = { label: 'Preferences', accelerator: 'cmd+,', onClick: onPreferencesClick };
  const hideItems = [{ role: 'hide', label: 'Hide' }, ...withRoles('hideOthers')];
  return [
    { label: 'Menu', submenu: [preferences, SEPARATOR, QUIT_ITEM] },
    EDIT_MENU,
    { role: 'window', submenu: [...withRoles('minimize', 'close'), SEPARATOR, ...hideItems, ...ZOOM_ITEMS] },
  ];
}

export function createDesktopWindowsMenuBar({ onPreferencesClick }: MenuBarActions): MenuItem[] {
  // Chromium displays no menu bar, so without a tray this key is the only way to the preferences.
  const preferences = { label: 'Preferences', accelerator: 'ctrl+,', onClick: onPreferencesClick };
  return [
    { label: 'File', submenu: [preferences, SEPARATOR, QUIT_ITEM] },
    EDIT_MENU,
    { role: 'window', submenu: [...withRoles('minimize', 'close'), ...ZOOM_ITEMS] },
  ];
}
