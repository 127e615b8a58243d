import type { MenuItem } from '../../DesktopShell';

/** The window message that makes the message loop read the commands that are waiting for it. */
export const WM_READ_COMMANDS = 0x8001;

/** A menu item without its click handler, which cannot be passed to another thread. */
export interface MenuEntry extends Pick<MenuItem, 'label' | 'type' | 'isChecked' | 'isEnabled'> {
  id: number;
  submenu?: MenuEntry[];
}

/** A square image with 4 bytes for each pixel, in the order blue, green, red, alpha. */
export interface IconPixels {
  size: number;
  bgra: Uint8Array;
}

export type Command =
  | { type: 'set-icon'; icon: IconPixels; tooltip: string }
  | { type: 'remove-icon' }
  | { type: 'open-menu'; entries: MenuEntry[] }
  | { type: 'register-hotkey'; id: number; modifiers: number; key: number }
  | { type: 'unregister-hotkey'; id: number }
  | { type: 'stop' };

export type Report =
  | { type: 'ready'; window: number }
  | { type: 'icon'; event: 'click' | 'double-click' | 'right-click' }
  | { type: 'menu-choice'; id: number }
  | { type: 'hotkey-registered'; id: number; isRegistered: boolean }
  | { type: 'hotkey'; id: number };
