import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import type {
  DesktopShell,
  NotificationOptions,
  ShellNotification,
  ShellTray,
  TrayImage,
  Unsubscribe,
} from '../DesktopShell';
import { EventListeners } from '../EventListeners';
import type { DesktopRecorder } from '../recorder/DesktopRecorder';
import { DeferredNotification } from './DeferredNotification';
import { DeferredTray } from './DeferredTray';
import { GlobalShortcuts } from './GlobalShortcuts';
import type { NativeDesktop, NativeScreenLock } from './NativeDesktop';

/** In milliseconds. */
const SLEEP_CHECK_INTERVAL = 10_000;
const MIN_SLEEP = 30_000;

/**
 * Provides each desktop feature from the system if it is available, and otherwise from the recorder. The
 * features can be used at once: the native desktop loads later and then takes over their state.
 */
export class DesktopFeatures {
  /** Resolves after `load` has finished, to undefined if there is no native desktop. */
  readonly loaded: Promise<NativeDesktop | undefined>;
  readonly shortcuts: DesktopShell['shortcuts'];

  private readonly _cleanup = new Cleanup();
  private readonly _events = new EventListeners();
  private _resolveLoaded!: (desktop: NativeDesktop | undefined) => void;
  private _desktop: NativeDesktop | undefined;
  private _isLoadStarted = false;
  private _hasNativeTray = false;

  constructor(
    private readonly _recorder: DesktopRecorder,
    private readonly _loadDesktop: (() => Promise<NativeDesktop | undefined>) | undefined,
  ) {
    this.loaded = new Promise((resolve) => {
      this._resolveLoaded = resolve;
    });
    const nativeShortcuts = this.loaded.then((desktop) => desktop?.shortcuts);
    this.shortcuts = new GlobalShortcuts(_recorder.shortcuts, nativeShortcuts);
  }

  get isLoadStarted(): boolean {
    return this._isLoadStarted;
  }

  /** Whether the user can see a tray icon, which is the way back to a hidden main window. */
  get isTrayDisplayed(): boolean {
    return this._hasNativeTray && (this._desktop?.trayHost?.isRunning ?? true);
  }

  get notificationButtonLimit(): number {
    return this._desktop?.notifications?.buttonLimit ?? Number.POSITIVE_INFINITY;
  }

  /** Starts loading the native desktop. Further calls do nothing. */
  load(): void {
    if (this._isLoadStarted || this._cleanup.signal.aborted) return;
    this._isLoadStarted = true;
    this._load()
      .catch(logError.bound('DesktopFeatures#load()'))
      .finally(() => this._resolveLoaded(this._desktop));
  }

  /** The tray icon appears and disappears with the panel that shows it. */
  onTrayChange(listener: () => void): Unsubscribe {
    return this._events.on('tray-change', listener);
  }

  createTray(options: { icon: TrayImage; tooltip: string }, quit: () => void): ShellTray {
    const tray = new DeferredTray(this._recorder.createTray(options), quit);
    this.loaded
      .then((desktop) => {
        if (!desktop?.createTray || tray.isDestroyed) return;
        tray.attach(desktop.createTray(options));
        this._hasNativeTray = true;
      })
      .catch(logError.bound('DesktopFeatures#createTray()'));
    return tray;
  }

  showNotification(options: NotificationOptions): ShellNotification {
    if (!this._loadDesktop) return this._recorder.showNotification(options);
    this.load();
    return DeferredNotification.create(
      this.loaded.then(
        (desktop) => desktop?.notifications?.show(options) ?? this._recorder.showNotification(options),
      ),
    );
  }

  getLoginItem(): { openAtLogin: boolean } {
    const loginItem = this._desktop?.loginItem;
    return loginItem ? { openAtLogin: loginItem.isEnabled() } : this._recorder.loginItem;
  }

  setLoginItem(item: { openAtLogin: boolean; openAsHidden: boolean }): void {
    this._recorder.loginItem = item;
    try {
      this._desktop?.loginItem?.setEnabled(item.openAtLogin);
    } catch (error) {
      logError(error, 'DesktopFeatures#setLoginItem()');
    }
  }

  destroy(): void {
    try {
      this._cleanup.run();
    } catch (error) {
      // Only log the error, because the application must still be able to quit.
      logError(error, 'DesktopFeatures#destroy()');
    }
  }

  private async _load(): Promise<void> {
    const desktop = await this._loadDesktop?.();
    if (!desktop) return;
    this._cleanup.add(() => desktop.destroy());
    if (this._cleanup.signal.aborted) return;
    this._desktop = desktop;
    this._followSleep();
    this._updateLoginItem();
    const { trayHost, screenLock } = desktop;
    if (trayHost) {
      this._cleanup.add(trayHost.on('change', () => this._events.emit('tray-change')));
    }
    if (screenLock) this._followScreenLock(screenLock);
  }

  /** The entry contains the paths of the application and of Node, which may have moved since it was written. */
  private _updateLoginItem(): void {
    const { openAtLogin } = this.getLoginItem();
    if (openAtLogin) this.setLoginItem({ openAtLogin, openAsHidden: openAtLogin });
  }

  /** No timer runs while the computer sleeps, so the clock then jumps ahead between two checks. */
  private _followSleep(): void {
    let lastTime = Date.now();
    const timer = setInterval(() => {
      const wasAsleep = Date.now() - lastTime > MIN_SLEEP;
      lastTime = Date.now();
      if (wasAsleep) this._recorder.power.emit('resume');
    }, SLEEP_CHECK_INTERVAL);
    this._cleanup.add(() => clearInterval(timer));
  }

  private _followScreenLock(screenLock: NativeScreenLock): void {
    const { power } = this._recorder;
    const update = () => {
      if (screenLock.isLocked === (power.state === 'locked')) return;
      power.state = screenLock.isLocked ? 'locked' : 'active';
      power.emit(screenLock.isLocked ? 'lock' : 'unlock');
    };
    this._cleanup.add(screenLock.on('change', update));
    update();
  }
}
