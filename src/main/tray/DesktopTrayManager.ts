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

/** Chooses the tray's look and the dock's badge. */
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
  /** One that came while the user was elsewhere. */
  private _hasNotification = false;

  constructor(private readonly _options: Options) {}

  /** Of the main window; the others don't count. */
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
    // A space is a badge without a number.
    if (shell.platform === 'darwin') shell.setDockBadge(status === DesktopTrayStatus.BADGE ? ' ' : '');
  }
}
