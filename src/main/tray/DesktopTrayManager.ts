import { Cleanup } from '../../base/Cleanup';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { AuthDesktop } from '../auth/AuthDesktop';
import type { DesktopSyncMain } from '../sync/DesktopSyncMain';
import { type DesktopTray, DesktopTrayStatus } from './DesktopTray';

interface Options {
  shell: Pick<DesktopShell, 'platform' | 'setDockBadge'>;
  tray: DesktopTray;
  auth: Pick<AuthDesktop, 'isLoggedIn' | 'subscribe'>;
  sync: Pick<DesktopSyncMain, 'isUserReady'>;
}

/** Keeps the tray icon and the dock badge up to date. */
export class DesktopTrayManager {
  static create(options: Options): DesktopTrayManager {
    const manager = new DesktopTrayManager(options);
    for (const event of ['loggedIn', 'loggedOut'] as const) {
      manager._cleanup.add(options.auth.subscribe(event, () => manager._update()));
    }
    return manager;
  }

  private readonly _cleanup = new Cleanup();
  private _isApplicationActive = true;
  /** True if a notification arrived while the main window was not focused. */
  private _hasNotification = false;

  constructor(private readonly _options: Options) {}

  /** Call when the main window gains focus. Other windows are ignored. */
  setAppWindowDidFocus(): void {
    this._isApplicationActive = true;
    this._hasNotification = false;
    this._update();
  }

  setAppWindowDidBlur(): void {
    this._isApplicationActive = false;
    this._update();
  }

  notificationShowRequested(): void {
    if (this._isApplicationActive) return;
    this._hasNotification = true;
    this._update();
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _getStatus(): DesktopTrayStatus {
    const { auth, sync } = this._options;
    if (!auth.isLoggedIn()) return DesktopTrayStatus.WARNING;
    return this._hasNotification && sync.isUserReady() ? DesktopTrayStatus.BADGE : DesktopTrayStatus.NONE;
  }

  private _update(): void {
    const { shell, tray } = this._options;
    const status = this._getStatus();
    tray.setStatus(status);
    // A single space shows a badge without a number.
    if (shell.platform === 'darwin') shell.setDockBadge(status === DesktopTrayStatus.BADGE ? ' ' : '');
  }
}
