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

export function createDesktopMacOsMenuBar(): MenuItem[] {
  const hideItems = [{ role: 'hide', label: 'Hide' }, ...withRoles('hideOthers')];
  return [
    { label: 'Menu', submenu: [QUIT_ITEM] },
    EDIT_MENU,
    { role: 'window', submenu: [...withRoles('minimize', 'close'), SEPARATOR, ...hideItems, ...ZOOM_ITEMS] },
  ];
}

export function createDesktopWindowsMenuBar(): MenuItem[] {
  return [
    { label: 'File', submenu: [QUIT_ITEM] },
    EDIT_MENU,
    { role: 'window', submenu: [...withRoles('minimize', 'close'), ...ZOOM_ITEMS] },
  ];
}
