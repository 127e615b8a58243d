/*
 * Keeps one call to the background page pending at a time and turns each result into the lock
 * state, with a "change" event when it differs. The loop runs until it is destroyed or a call
 * fails.
 */
import { EventListeners } from '../../EventListeners';
import type { NativeScreenLock } from '../../native/NativeDesktop';
import { waitForScreenLockChange } from '../page/background';
import type { BackgroundPage } from './BackgroundPage';

/** Follows the screen's lock state through Chromium's Idle Detection API. */
export class ChromiumScreenLock extends EventListeners implements NativeScreenLock {
  static create(page: BackgroundPage, onUnavailable: (text: string) => void): ChromiumScreenLock {
    const lock = new ChromiumScreenLock();
    lock._follow(page).catch((error: Error) => {
      // A call that was still pending at destruction may fail late, which needs no report.
      if (lock._isDestroyed) return;
      // A stale "locked" would suspend syncing until the application is restarted.
      lock._setLocked(false);
      onUnavailable(`Velmo cannot tell when the screen is locked (${error.message}).`);
    });
    return lock;
  }

  isLocked = false;

  private _isDestroyed = false;

  destroy(): void {
    this._isDestroyed = true;
    this.clear();
  }

  private async _follow(page: BackgroundPage): Promise<void> {
    while (!this._isDestroyed) {
      // Each call passes on the last known state, and the next waits for its result.
      this._setLocked(await page.run('idle-detection', waitForScreenLockChange, this.isLocked));
    }
  }

  private _setLocked(isLocked: boolean): void {
    if (isLocked === this.isLocked) return;
    // Set before the event, so that listeners read the new state.
    this.isLocked = isLocked;
    this.emit('change');
  }
}
