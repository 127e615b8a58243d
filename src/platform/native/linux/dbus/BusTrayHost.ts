import { EventListeners } from '../../../EventListeners';
import type { NativeTrayHost } from '../../NativeDesktop';
import type { BusAddress, SessionBus } from './SessionBus';

const NAME = 'org.kde.StatusNotifierWatcher';
const WATCHER: BusAddress = { destination: NAME, path: '/StatusNotifierWatcher', interface: NAME };

/**
 * Keeps the tray icon registered with the desktop's watcher, and follows whether a panel displays it. At
 * login the panel may start after the application, and a panel that restarts forgets its icons.
 */
export class BusTrayHost extends EventListeners implements NativeTrayHost {
  static create(bus: SessionBus, onUnavailable: (text: string) => void): BusTrayHost {
    const host = new BusTrayHost(bus, onUnavailable);
    bus.onOwnerChange(NAME, () => host._refresh());
    // The sender doesn't matter, because the state is read from the watcher.
    for (const signal of ['StatusNotifierHostRegistered', 'StatusNotifierHostUnregistered']) {
      bus.onSignal(NAME, signal, () => host._refresh());
    }
    return host;
  }

  private _itemName: string | undefined;
  /** The watcher with which the icon is registered. */
  private _watcher: string | undefined;
  private _isRunning: boolean | undefined;
  private _lastRefresh = Promise.resolve();

  constructor(
    private readonly _bus: SessionBus,
    private readonly _onUnavailable: (text: string) => void,
  ) {
    super();
  }

  get isRunning(): boolean {
    return this._isRunning ?? false;
  }

  register(itemName: string): void {
    this._itemName = itemName;
    this._watcher = undefined;
    this._refresh();
  }

  private _refresh(): void {
    const itemName = this._itemName;
    if (!itemName) return;
    this._lastRefresh = this._lastRefresh.then(async () => {
      // The calls fail if the watcher exits meanwhile or refuses the icon.
      const isRunning = await this._registerAndCheck(itemName).catch(() => false);
      if (isRunning === this._isRunning) return;
      this._isRunning = isRunning;
      if (!isRunning) this._onUnavailable('No panel shows tray icons: a closed window waits in the taskbar.');
      this.emit('change');
    });
  }

  private async _registerAndCheck(itemName: string): Promise<boolean> {
    const owner = await this._bus.findOwner(NAME);
    if (!owner) return false;
    if (owner !== this._watcher) await this._bus.call(WATCHER, 'RegisterStatusNotifierItem', ['s', itemName]);
    this._watcher = owner;
    const properties = { ...WATCHER, interface: 'org.freedesktop.DBus.Properties' };
    const { values } = await this._bus.call(properties, 'Get', [
      'ss',
      NAME,
      'IsStatusNotifierHostRegistered',
    ]);
    const [, [hasHost]] = values[0] as [type: unknown, value: [boolean]];
    return Boolean(hasHost);
  }
}
