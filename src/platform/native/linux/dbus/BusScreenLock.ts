import { EventListeners } from '../../../EventListeners';
import type { NativeScreenLock } from '../../NativeDesktop';
import type { SessionBus } from './SessionBus';

/** Each desktop's screen saver has a name of its own. All have the same methods and signals. */
const SCREEN_SAVERS = ['freedesktop', 'gnome', 'cinnamon', 'mate', 'xfce'].map(
  (desktop) => `org.${desktop}.ScreenSaver`,
);

/** Treats the screen as locked while a screen saver is active. */
export class BusScreenLock extends EventListeners implements NativeScreenLock {
  static create(bus: SessionBus): BusScreenLock {
    const lock = new BusScreenLock(bus);
    for (const name of SCREEN_SAVERS) void lock._follow(name);
    return lock;
  }

  private readonly _active = new Set<string>();

  constructor(private readonly _bus: SessionBus) {
    super();
  }

  get isLocked(): boolean {
    return this._active.size > 0;
  }

  private async _follow(name: string): Promise<void> {
    let owner: string | undefined;
    const setOwner = async (destination: string | undefined) => {
      owner = destination;
      const isActive = destination !== undefined && (await this._readIsActive(name, destination));
      if (owner === destination) this._setActive(name, isActive);
    };
    this._bus.onOwnerChange(name, (changed) => void setOwner(changed));
    this._bus.onSignal(name, 'ActiveChanged', (sender, isActive: boolean) => {
      if (sender === owner) this._setActive(name, isActive);
    });
    await setOwner(await this._bus.findOwner(name));
  }

  private _readIsActive(name: string, destination: string): Promise<boolean> {
    const path = `/${name.replaceAll('.', '/')}`;
    return this._bus.call({ destination, path, interface: name }, 'GetActive').then(
      ({ values }) => Boolean(values[0]),
      // Some desktops take the name only to offer the methods that keep the screen awake.
      () => false,
    );
  }

  private _setActive(name: string, isActive: boolean): void {
    const wasLocked = this.isLocked;
    if (isActive) this._active.add(name);
    else this._active.delete(name);
    if (this.isLocked !== wasLocked) this.emit('change');
  }
}
