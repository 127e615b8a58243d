import { Cleanup } from '../../base/Cleanup';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { logError } from '../../base/logError';
import { NotificationType } from '../../model/enums/NotificationType';
import type {
  NotificationClick,
  NotificationShowRequest,
  ScheduledNotification,
} from '../../model/ipc/ScheduledNotification';
import {
  NotificationManagerNotifications,
  type PendingNotification,
} from './NotificationManagerNotifications';

const SNOOZED_PREFIX = 'snoozed:';
const MINUTE = 60_000;

export interface NotificationSnooze {
  notification: ScheduledNotification;
  durationInMinutes: number;
}

export interface NotificationCheck {
  /** True if the computer's clock has been set back since the last check. */
  isClockSetBack: boolean;
  /** Everything that was due up to then has been shown. */
  lastCheckTime: number;
}

/** Displays notifications and reports what the user does with them. */
export interface NotificationsProvider {
  show(notification: ScheduledNotification): void;
  onNotificationClick(listener: (click: NotificationClick) => void): () => void;
  onSnooze(listener: (snooze: NotificationSnooze) => void): () => void;
}

interface Options {
  provider: NotificationsProvider;
  isMuted?: boolean;
  /** The milliseconds between two checks for due notifications. */
  interval?: number;
}

/** Shows scheduled and snoozed notifications when they are due. Nothing is persisted. */
export class NotificationManager {
  static create({ provider, isMuted = false, interval = MINUTE }: Options): NotificationManager {
    const manager = new NotificationManager(provider, isMuted);
    const { _cleanup: cleanup } = manager;
    cleanup.add(provider.onNotificationClick((click) => manager._clicks.emit(click)));
    cleanup.add(provider.onSnooze((snooze) => manager.addSnoozedNotification(snooze)));
    let timer: NodeJS.Timeout;
    // Reminders are due at full minutes, so the checks begin there and not at the moment of the start.
    const waitForCheck = () => {
      timer = setTimeout(
        () => {
          waitForCheck();
          manager.showDueNotifications();
        },
        interval - (Date.now() % interval),
      );
    };
    waitForCheck();
    cleanup.add(() => clearTimeout(timer));
    return manager;
  }

  private readonly _cleanup = new Cleanup();
  private readonly _scheduled = new NotificationManagerNotifications();
  private readonly _snoozed = new NotificationManagerNotifications();
  private readonly _clicks = createSingleEventEmitter<NotificationClick>();
  private readonly _showRequests = createSingleEventEmitter<NotificationShowRequest>();
  private readonly _checks = createSingleEventEmitter<NotificationCheck>();
  private _lastCheckTime = Date.now();

  constructor(
    private readonly _provider: NotificationsProvider,
    private _isMuted: boolean,
  ) {}

  /** A notification that was already due at the last check is cancelled instead, so none is shown twice. */
  scheduleNotification(notification: PendingNotification): void {
    const { id, type, dueDate } = notification;
    if (Number.isNaN(dueDate)) {
      this.cancelNotification(id);
      logError(
        `notification dueDate is NaN of '${NotificationType[type]}' of id '${id}'`,
        'NotificationManager#scheduleNotification()',
      );
    } else if (dueDate !== undefined && dueDate <= this._lastCheckTime) {
      this.cancelNotification(id);
    } else {
      this._scheduled.set(notification);
    }
  }

  /** Also renames the notification's snoozed copy. Neither is shown earlier or later. */
  renameNotification(id: string, title: string): void {
    this._scheduled.rename(id, title);
    this._snoozed.rename(SNOOZED_PREFIX + id, title);
  }

  /** Also cancels the notification's snoozed copy. */
  cancelNotification(id: string): void {
    this._scheduled.delete(id);
    this._snoozed.delete(SNOOZED_PREFIX + id);
  }

  /** Keeps the snoozed notifications of that type. */
  cancelNotificationsOfType(type: NotificationType): void {
    this._scheduled.deleteWhere((notification) => notification.type === type);
  }

  cancelAllNotification(): void {
    this._scheduled.clear();
    this._snoozed.clear();
  }

  addSnoozedNotification({ notification, durationInMinutes }: NotificationSnooze): void {
    const { id } = notification;
    this._snoozed.set({
      ...notification,
      id: id.startsWith(SNOOZED_PREFIX) ? id : SNOOZED_PREFIX + id,
      dueDate: Date.now() + durationInMinutes * MINUTE,
    });
  }

  showDueNotifications(): void {
    const now = Date.now();
    if (now < this._lastCheckTime) this._handleClockSetBack(now - this._lastCheckTime);
    else this._checks.emit({ isClockSetBack: false, lastCheckTime: this._lastCheckTime });
    this._lastCheckTime = now;
    const due = [...this._snoozed.takeDue(now), ...this._scheduled.takeDue(now)];
    for (const notification of due) {
      const { expiresAt = Number.POSITIVE_INFINITY } = notification;
      if (now < expiresAt) this.show(notification);
    }
  }

  /** The show-requested listeners are called even while notifications are muted. */
  show(notification: ScheduledNotification): void {
    this._showRequests.emit({ isMuted: this._isMuted, notification });
    if (!this._isMuted) this._provider.show(notification);
  }

  mute(): void {
    this._isMuted = true;
  }

  unmute(): void {
    this._isMuted = false;
  }

  isMuted(): boolean {
    return this._isMuted;
  }

  /** The listener runs before each check for due notifications. What it schedules counts for that check. */
  addBeforeCheckListener(listener: (check: NotificationCheck) => void): () => void {
    return this._checks.on(listener);
  }

  addNotificationClickListener(listener: (click: NotificationClick) => void): () => void {
    return this._clicks.on(listener);
  }

  addNotificationShowRequestedListener(listener: (request: NotificationShowRequest) => void): () => void {
    return this._showRequests.on(listener);
  }

  destroy(): void {
    this.mute();
    this._cleanup.run();
    this._checks.off();
    this._clicks.off();
    this._showRequests.off();
    this.cancelAllNotification();
  }

  /** Reminders that were in the past by the wrong clock can be due again, and snoozes keep their length. */
  private _handleClockSetBack(change: number): void {
    // Scheduling a reminder anew would end its snooze.
    const snoozed = this._snoozed.takeDue(Number.POSITIVE_INFINITY);
    this._lastCheckTime += change;
    this._checks.emit({ isClockSetBack: true, lastCheckTime: this._lastCheckTime });
    for (const notification of snoozed) {
      this._snoozed.set({ ...notification, dueDate: (notification.dueDate ?? 0) + change });
    }
  }
}
