/*
 * Gives the application one tray object from the start, whether or not the system's icon exists
 * yet. Changes go to the recorded tray first and then to the native one, if attached. `attach`
 * copies the current icon, title and menu, so earlier changes aren't lost, whereas a menu popped
 * up before then is only recorded.
 */
import type { MenuItem, Rectangle, ShellTray, TrayImage, Unsubscribe } from '../DesktopShell';
import type { RecordedTray } from '../recorder/DesktopRecorder';

const EVENTS = ['click', 'right-click', 'double-click', 'menu-open'] as const;

/** A tray icon whose state is recorded, and copied to the system's tray icon once there is one. */
export class DeferredTray implements ShellTray {
  private _native: ShellTray | undefined;

  constructor(
    private readonly _recorded: RecordedTray,
    private readonly _quit: () => void,
  ) {}

  get isDestroyed(): boolean {
    return this._recorded.isDestroyed;
  }

  attach(native: ShellTray): void {
    this._native = native;
    // Listeners are registered on the recorded tray alone, so those added before and after this
    // call both receive the native events.
    for (const event of EVENTS) native.on(event, () => this._recorded.emit(event));
    const { icon, title, menu } = this._recorded;
    native.setIcon(icon);
    native.setTitle(title);
    native.setMenu(this._bindRoles(menu));
  }

  setIcon(icon: TrayImage): void {
    this._recorded.setIcon(icon);
    this._native?.setIcon(icon);
  }

  setTitle(title: string): void {
    this._recorded.setTitle(title);
    this._native?.setTitle(title);
  }

  setMenu(menu: MenuItem[]): void {
    this._recorded.setMenu(menu);
    this._native?.setMenu(this._bindRoles(menu));
  }

  popUpMenu(menu: MenuItem[]): void {
    this._recorded.popUpMenu(menu);
    this._native?.popUpMenu(this._bindRoles(menu));
  }

  getBounds(): Rectangle {
    return (this._native ?? this._recorded).getBounds();
  }

  on(event: (typeof EVENTS)[number], listener: () => void): Unsubscribe {
    return this._recorded.on(event, listener);
  }

  destroy(): void {
    this._recorded.destroy();
    this._native?.destroy();
  }

  /** The system's tray knows nothing of roles, and only calls `onClick`. */
  private _bindRoles(menu: MenuItem[]): MenuItem[] {
    // Works on a copy, so the recorded menu keeps the item as the application gave it.
    return menu.map((item) => (item.role === 'quit' ? { ...item, onClick: this._quit } : item));
  }
}
