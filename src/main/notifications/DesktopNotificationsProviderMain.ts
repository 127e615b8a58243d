import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import type { VelmoI18n } from '../../i18n/VelmoI18n';
import { NotificationType } from '../../model/enums/NotificationType';
import type { NotificationClick, ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import type { DesktopShell, NotificationOptions, ShellNotification } from '../../platform/DesktopShell';
import { getWindowsToastTemplate, type SnoozeOption } from './getWindowsToastTemplate';
import type { NotificationSnooze, NotificationsProvider } from './NotificationManager';

export type NotificationShell = Pick<
  DesktopShell,
  'platform' | 'showNotification' | 'notificationButtonLimit'
>;

/** Shows notifications on the desktop. Reminders get snooze buttons. */
export class DesktopNotificationsProviderMain implements NotificationsProvider {
  private readonly _clicks = createSingleEventEmitter<NotificationClick>();
  private readonly _snoozes = createSingleEventEmitter<NotificationSnooze>();
  private readonly _shown = new Set<ShellNotification>();

  constructor(
    private readonly _shell: NotificationShell,
    private readonly _i18n: VelmoI18n,
  ) {}

  show(notification: ScheduledNotification): void {
    const { id, type, meta, title, body } = notification;
    const isReminder = type === NotificationType.TASK_REMINDER || type === NotificationType.CARD_REMINDER;
    const timeOptions = isReminder ? this._getSnoozeOptions() : [];
    const buttons = timeOptions.slice(0, this._shell.notificationButtonLimit);
    const options: NotificationOptions = { title, body: body ?? '' };
    if (isReminder) {
      options.buttons = buttons.map(({ label }) => label);
      if (this._shell.platform === 'win32') {
        options.toastXml = getWindowsToastTemplate({ title, body, timeOptions });
      }
    }

    const shown = this._shell.showNotification(options);
    this._shown.add(shown);
    shown.on('close', () => this._shown.delete(shown));
    const stopClicks = shown.on('click', () => {
      stopClicks();
      this._shown.delete(shown);
      this._clicks.emit({ id, type, ...(meta && { meta }) });
    });
    const stopButtons = shown.on('button', (index) => {
      const button = buttons[index];
      if (!button) return;
      stopButtons();
      this._snoozes.emit({ notification, durationInMinutes: button.minutes });
    });
  }

  onNotificationClick(listener: (click: NotificationClick) => void): () => void {
    return this._clicks.on(listener);
  }

  onSnooze(listener: (snooze: NotificationSnooze) => void): () => void {
    return this._snoozes.on(listener);
  }

  clearAllNotifications(): void {
    for (const shown of this._shown) shown.close();
    this._shown.clear();
    this._clicks.off();
  }

  private _getSnoozeOptions(): SnoozeOption[] {
    return [
      { minutes: 15, label: this._i18n.formatMessage('_.buttons.snooze-for-minutes', { minutes: 15 }) },
      { minutes: 60, label: this._i18n.formatMessage('_.buttons.snooze-for-hours', { hours: 1 }) },
      { minutes: 180, label: this._i18n.formatMessage('_.buttons.snooze-for-hours', { hours: 3 }) },
    ];
  }
}
