import { Cleanup } from '../../../base/Cleanup';
import type { MenuItem, Rectangle, ShellTray, TrayImage } from '../../DesktopShell';
import { EventListeners } from '../../EventListeners';
import { decodePng } from '../decodePng';
import type { MessageThread } from './MessageThread';
import type { MenuEntry, Report } from './messageLoopProtocol';
import { readUserValue } from './registry';

const THEME_KEY = 'Software\\Microsoft\\Windows\\CurrentVersion\\Themes\\Personalize';

/** The taskbar has a theme of its own, which is dark unless this value is set. */
const isTaskbarLight = () => readUserValue(THEME_KEY, 'SystemUsesLightTheme')?.[0] === 1;

/** The icon in the taskbar's notification area. A right click opens its menu. */
export class WindowsTray extends EventListeners implements ShellTray {
  static create(thread: MessageThread, { icon, tooltip }: { icon: TrayImage; tooltip: string }): WindowsTray {
    const tray = new WindowsTray(thread, tooltip);
    tray._cleanup.add(thread.onReport((report) => tray._handleReport(report)));
    tray._cleanup.add(() => thread.send({ type: 'remove-icon' }));
    tray.setIcon(icon);
    return tray;
  }

  private readonly _cleanup = new Cleanup();
  private _menu: MenuItem[] = [];
  /** The items of the menu that was opened last. An item's ID is its index plus one. */
  private _openItems: MenuItem[] = [];

  constructor(
    private readonly _thread: MessageThread,
    private readonly _tooltip: string,
  ) {
    super();
  }

  setIcon(image: TrayImage): void {
    if (this._cleanup.signal.aborted) return;
    // Windows doesn't tint tray icons. Black and white are the same bytes in either channel order.
    const { width, pixels } = decodePng(image.double);
    const shade = isTaskbarLight() ? 0 : 255;
    const bgra = pixels.map((value, index) => (index % 4 === 3 ? value : shade));
    this._thread.send({ type: 'set-icon', icon: { size: width, bgra }, tooltip: this._tooltip });
  }

  /** Windows has no text beside a tray icon. */
  setTitle(): void {}

  setMenu(menu: MenuItem[]): void {
    this._menu = menu;
  }

  popUpMenu(menu: MenuItem[]): void {
    this._openItems = [];
    this._thread.send({ type: 'open-menu', entries: this._toEntries(menu) });
  }

  /** The icon's position is not known. */
  getBounds(): Rectangle {
    return { x: 0, y: 0, width: 0, height: 0 };
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _toEntries(items: MenuItem[]): MenuEntry[] {
    return items
      .filter(({ isVisible }) => isVisible !== false)
      .map((item) => {
        const { onClick, submenu, ...entry } = item;
        const id = this._openItems.push(item);
        return { ...entry, id, ...(submenu && { submenu: this._toEntries(submenu) }) };
      });
  }

  private _handleReport(report: Report): void {
    if (report.type === 'menu-choice') this._openItems[report.id - 1]?.onClick?.();
    if (report.type !== 'icon') return;
    this.emit(report.event);
    if (report.event !== 'right-click') return;
    this.emit('menu-open');
    this.popUpMenu(this._menu);
  }
}
