import { setTimeout as wait } from 'node:timers/promises';
import icon from '../../native/images/icon-128.png?inline';
import type { NativeDesktop } from '../../native/NativeDesktop';
import type { ChromiumPages } from '../ChromiumPages';
import type { DevToolsPipe } from '../DevToolsPipe';
import { BackgroundPage } from './BackgroundPage';
import { ChromiumNotifications } from './ChromiumNotifications';
import { ChromiumScreenLock } from './ChromiumScreenLock';

/** In milliseconds. This keeps an unresponsive page from preventing the application from quitting. */
const CLOSE_TIMEOUT = 1000;

/** Notifications and the lock state through Chromium, for systems whose native desktop has none. */
export class BackgroundFeatures {
  private _notifications: ChromiumNotifications | undefined;
  private _screenLock: ChromiumScreenLock | undefined;

  constructor(
    private readonly _pipe: DevToolsPipe,
    private readonly _pages: ChromiumPages,
  ) {}

  /** Returns the desktop with the features that it lacks added. */
  addTo(desktop: NativeDesktop = { destroy() {} }): NativeDesktop {
    const page = BackgroundPage.create(this._pipe, this._pages);
    if (!desktop.notifications) this._notifications = ChromiumNotifications.create(page, this._pages, icon);
    if (!desktop.screenLock) this._screenLock = ChromiumScreenLock.create(page, console.log);
    return {
      ...(this._notifications && { notifications: this._notifications }),
      ...(this._screenLock && { screenLock: this._screenLock }),
      ...desktop,
    };
  }

  /** Call before Chromium exits. */
  async end(): Promise<void> {
    this._screenLock?.destroy();
    await Promise.race([this._notifications?.closeAll(), wait(CLOSE_TIMEOUT, undefined, { ref: false })]);
  }
}
