/*
 * Forwards notification commands from the page to the main process, and passes the show requests
 * and clicks that come back to page listeners. The mute state is cached in the page, so `isMuted`
 * answers without a request. Build instances with `create`, because the constructor alone neither
 * reads the initial mute state nor attaches the channel handlers.
 */
import { createSingleEventEmitter } from '../base/createSingleEventEmitter';
import type { PageChannel } from '../base/PageChannel';
import { DesktopIpcAction } from '../model/ipc/DesktopIpcAction';
import type {
  NotificationClick,
  NotificationShowRequest,
  ScheduledNotification,
} from '../model/ipc/ScheduledNotification';

/** Local notifications, which the main process schedules and shows. */
export class DesktopNotificationsManagerPrerender {
  static create(channel: PageChannel): DesktopNotificationsManagerPrerender {
    // The read blocks until the value arrives, so `isMuted` is already correct when the page gets
    // the manager.
    const { isMuted } = channel.read(DesktopIpcAction.NOTIFICATIONS_READ_MUTE) as { isMuted: boolean };
    const manager = new DesktopNotificationsManagerPrerender(channel, isMuted);
    // Sets the field directly, because going through `_setMuted` would send the change back to the
    // main process.
    channel.on(DesktopIpcAction.NOTIFICATIONS_MUTE_CHANGE, (event: { isMuted: boolean }) => {
      manager._isMuted = event.isMuted;
    });
    // Show requests and clicks are not queued in this class, unlike deep-link actions, so add
    // listeners early.
    channel.on(DesktopIpcAction.NOTIFICATIONS_SHOW_REQUEST, (event: NotificationShowRequest) =>
      manager._showRequested.emit(event),
    );
    channel.on(DesktopIpcAction.NOTIFICATIONS_CLICK, (event: NotificationClick) =>
      manager._click.emit(event),
    );
    return manager;
  }

  private readonly _showRequested = createSingleEventEmitter<NotificationShowRequest>();
  private readonly _click = createSingleEventEmitter<NotificationClick>();

  constructor(
    private readonly _channel: PageChannel,
    private _isMuted: boolean,
  ) {}

  scheduleNotification(notification: ScheduledNotification): void {
    this._channel.send(DesktopIpcAction.NOTIFICATIONS_SCHEDULE, notification);
  }

  cancelNotification(id: string): void {
    this._channel.send(DesktopIpcAction.NOTIFICATIONS_CANCEL, id);
  }

  cancelAllNotification(): void {
    this._channel.send(DesktopIpcAction.NOTIFICATIONS_CANCEL_ALL);
  }

  addNotificationShowRequestedListener(listener: (request: NotificationShowRequest) => void): () => void {
    return this._showRequested.on(listener);
  }

  addNotificationClickListener(listener: (click: NotificationClick) => void): () => void {
    return this._click.on(listener);
  }

  mute(): void {
    this._setMuted(true);
  }

  unmute(): void {
    this._setMuted(false);
  }

  isMuted(): boolean {
    return this._isMuted;
  }

  getPermission(): NotificationPermission {
    // A constant, so callers that check the permission first go straight on without a prompt.
    return 'granted';
  }

  async requestPermission(): Promise<NotificationPermission> {
    return 'granted';
  }

  registerFcmPushReceiver(): Promise<{ token: string }> {
    return this._channel.request(DesktopIpcAction.FCM_REGISTER) as Promise<{ token: string }>;
  }

  /** Not supported: pages use `scheduleNotification` instead. */
  show(): never {
    throw new Error('not implemented');
  }

  /**
   * Updates the cached value before sending, so `isMuted()` returns true right after `mute()`,
   * without waiting for the main process.
   */
  private _setMuted(isMuted: boolean): void {
    this._isMuted = isMuted;
    this._channel.send(DesktopIpcAction.NOTIFICATIONS_SET_MUTE, { isMuted });
  }
}
