import { Cleanup } from '../../base/Cleanup';
import type { DesktopShell } from '../../platform/DesktopShell';
import { DebouncedCall } from './DebouncedCall';
import type { SyncBase } from './SyncBase';

/**
 * The application counts as inactive this long after it was focused, since the user may have left it in front.
 * Longer than a working day: in a window that stays in front, others' changes would otherwise arrive late.
 */
const APP_DEACTIVATE_DEBOUNCE = 12 * 60 * 60_000;
/**
 * The polling interval while the application is inactive, so that reminders and notifications still arrive.
 */
const APP_DEACTIVATE_PULL_TIMEOUT = 2 * 60_000;
const APP_DEACTIVATE_PULL_TIMEOUT_LOCKED = 10 * 60_000;

type ActiveSync = Pick<
  SyncBase,
  'reconnect' | 'setApplicationIsActiveted' | 'setApplicationIsDeactivated' | 'syncWithoutActivate'
>;

/**
 * Notifies the sync engine when the application becomes active or inactive, and polls while it is inactive.
 */
export class SyncDesktopAppActivityManager {
  static create(sync: ActiveSync, power: DesktopShell['power']): SyncDesktopAppActivityManager {
    const manager = new SyncDesktopAppActivityManager(sync, power);
    manager._deactivate.call();
    manager._cleanup.add(power.on('unlock', () => manager._handleUnlock()));
    // The WebSocket may have died while the computer slept, which nobody notices until something is sent.
    manager._cleanup.add(power.on('resume', () => sync.reconnect()));
    return manager;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _deactivate = new DebouncedCall(() => this._handleDeactivated(), APP_DEACTIVATE_DEBOUNCE);
  private _isAppActive = true;
  private _timer: NodeJS.Timeout | undefined;

  constructor(
    private readonly _sync: ActiveSync,
    private readonly _power: DesktopShell['power'],
  ) {
    this._cleanup.add(() => this._deactivate.cancel());
    this._cleanup.add(() => clearTimeout(this._timer));
  }

  get isAppActive(): boolean {
    return this._isAppActive;
  }

  /** Call when the main window gains focus. Other windows are ignored. */
  setAppWindowDidFocus(): void {
    if (this._isAppActive) return;
    this._isAppActive = true;
    clearTimeout(this._timer);
    this._sync.setApplicationIsActiveted();
    this._deactivate.call();
  }

  setAppWindowDidBlur(): void {
    this._deactivate.call();
    this._deactivate.flush();
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _handleDeactivated(): void {
    if (!this._isAppActive) return;
    this._isAppActive = false;
    this._sync.setApplicationIsDeactivated();
    this._pullLater();
  }

  /** Switches from the long polling interval of a locked screen back to the normal one. */
  private _handleUnlock(): void {
    if (!this._isAppActive) this._pullLater(false);
  }

  private _pullLater(isLocked = this._power.idleState() === 'locked'): void {
    clearTimeout(this._timer);
    const time = isLocked ? APP_DEACTIVATE_PULL_TIMEOUT_LOCKED : APP_DEACTIVATE_PULL_TIMEOUT;
    this._timer = setTimeout(() => {
      this._sync.syncWithoutActivate();
      this._pullLater();
    }, time);
  }
}
