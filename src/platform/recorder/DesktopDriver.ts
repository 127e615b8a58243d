import type { MenuItem, Rectangle, ShellApp, ShellWindow } from '../DesktopShell';
import type { DesktopRecorder } from './DesktopRecorder';

export interface WindowState {
  url: string;
  isVisible: boolean;
  isFocused: boolean;
  bounds: Rectangle;
}

/** The state that a user would see on the desktop outside the pages. */
export interface DesktopState {
  windows: WindowState[];
  trays: { icon: string; title: string; tooltip: string; menu: MenuItem[] }[];
  applicationMenu: MenuItem[];
  dockBadge: string;
  isDockVisible: boolean;
  notifications: { title: string; body: string; buttons: string[] }[];
  openedUrls: string[];
  loginItem: { openAtLogin: boolean };
}

interface Desktop {
  recorder: DesktopRecorder;
  app: ShellApp;
  getWindows(): readonly ShellWindow[];
}

/**
 * Lets tests simulate user actions outside the pages, such as clicking the tray. An action throws if a user
 * could not perform it, for example because a menu item is disabled.
 */
export class DesktopDriver {
  constructor(private readonly _desktop: Desktop) {}

  getState(): DesktopState {
    const { recorder } = this._desktop;
    const { applicationMenu, dockBadge, isDockVisible, openedUrls, loginItem } = recorder;
    return {
      windows: this._desktop.getWindows().map((window) => ({
        url: window.url,
        isVisible: window.isVisible,
        isFocused: window.isFocused,
        bounds: window.getBounds(),
      })),
      trays: recorder.trays.map(({ icon, title, tooltip, menu }) => ({
        icon: icon.name,
        title,
        tooltip,
        menu,
      })),
      applicationMenu,
      dockBadge,
      isDockVisible,
      notifications: recorder.notifications.map(({ options: { title, body, buttons = [] } }) => ({
        title,
        body,
        buttons,
      })),
      openedUrls,
      loginItem,
    };
  }

  clickTray(event: 'click' | 'right-click' | 'double-click' = 'click'): void {
    this._getTray().emit(event);
  }

  /** `labels` is the path from the top-level menu to the item. */
  clickTrayMenu(...labels: string[]): void {
    const tray = this._getTray();
    tray.emit('menu-open');
    this._clickItem(tray.menu, labels);
  }

  clickApplicationMenu(...labels: string[]): void {
    this._clickItem(this._desktop.recorder.applicationMenu, labels);
  }

  pressShortcut(accelerator: string): void {
    if (!this._desktop.recorder.pressShortcut(accelerator))
      throw new Error(`No shortcut is registered for ${accelerator}`);
  }

  clickNotification(title: string): void {
    this._getNotification(title).emit('click');
  }

  pressNotificationButton(title: string, label: string): void {
    const notification = this._getNotification(title);
    const index = notification.options.buttons?.indexOf(label) ?? -1;
    if (index < 0) throw new Error(`The notification "${title}" has no button "${label}"`);
    notification.emit('button', index);
  }

  /** Simulates a click on the window's close button. */
  closeWindow(url: string): void {
    const window = this._desktop.getWindows().find((each) => each.url.startsWith(url));
    if (!window) throw new Error(`No window shows ${url}`);
    window.close();
  }

  /**
   * Simulates the computer sleeping for that long: `Date.now` jumps ahead in this process, no timer fires, and
   * the "resume" event follows. The clocks of the pages and the service don't change.
   */
  advanceClock(milliseconds: number): void {
    const { now } = Date;
    Date.now = () => now() + milliseconds;
    this._desktop.recorder.power.emit('resume');
  }

  private _getTray() {
    const tray = this._desktop.recorder.trays.at(-1);
    if (!tray) throw new Error('There is no tray icon');
    return tray;
  }

  private _getNotification(title: string) {
    const notification = this._desktop.recorder.notifications.findLast(
      (each) => each.options.title === title,
    );
    if (!notification) throw new Error(`No notification has the title "${title}"`);
    return notification;
  }

  private _clickItem(menu: MenuItem[], [label, ...rest]: string[]): void {
    const item = menu.find((each) => each.label === label && each.isVisible !== false);
    if (!item) throw new Error(`The menu has no "${label}"`);
    if (item.isEnabled === false) throw new Error(`"${label}" is disabled`);
    if (rest.length > 0) {
      this._clickItem(item.submenu ?? [], rest);
      return;
    }
    if (item.type === 'checkbox') item.isChecked = !item.isChecked;
    if (item.type === 'radio')
      for (const other of menu) if (other.type === 'radio') other.isChecked = other === item;
    if (item.role === 'quit') this._desktop.app.requestQuit();
    item.onClick?.();
  }
}
