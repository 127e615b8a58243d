import { Cleanup } from '../../base/Cleanup';
import type { DeepLinkAction } from '../../bridge/DesktopDeepLinksPrerender';
import type { VelmoI18n } from '../../i18n/VelmoI18n';
import {
  USER_SESSION_STORAGE_PREFIX,
  USER_SETTINGS_NOTIFICATION_ENABLED_USS,
} from '../../model/config/storageKeys';
import { NotificationType } from '../../model/enums/NotificationType';
import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import type { DesktopShell } from '../../platform/DesktopShell';
import type { DesktopStorageMain } from '../storage/DesktopStorageMain';
import type { SyncBase } from '../sync/SyncBase';
import type { SyncSession } from '../sync/SyncSession';
import { CardReminderNotificationManager } from './CardReminderNotificationManager';
import { DesktopNotificationsProviderMain, type NotificationShell } from './DesktopNotificationsProviderMain';
import { handleNotificationMessages } from './handleNotificationMessages';
import { NotificationManager } from './NotificationManager';
import { SyncNotifications } from './SyncNotifications';
import { TaskReminderNotificationManager } from './TaskReminderNotificationManager';

/** In milliseconds. */
const NOTIFICATION_RUNLOOP_INTERVAL = 30_000;

interface Options {
  shell: NotificationShell & Pick<DesktopShell, 'messages' | 'power'>;
  auth: Pick<SyncSession, 'subscribe'>;
  sync: Pick<SyncBase, 'read' | 'on'>;
  storage: Pick<DesktopStorageMain, 'getItem'>;
  i18n: VelmoI18n;
  sendDeepLink(action: DeepLinkAction): void;
  /** Shows and focuses the main window. */
  bringToFront(): void;
}

/** Assembles the main process's notifications: the manager, the reminders, and what a click opens. */
export class DesktopNotificationsManagerMain {
  static create({
    shell,
    auth,
    sync,
    storage,
    i18n,
    sendDeepLink,
    bringToFront,
  }: Options): DesktopNotificationsManagerMain {
    const provider = new DesktopNotificationsProviderMain(shell, i18n);
    const isMuted =
      storage.getItem(USER_SESSION_STORAGE_PREFIX + USER_SETTINGS_NOTIFICATION_ENABLED_USS) === '0';
    const manager = NotificationManager.create({
      provider,
      isMuted,
      interval: NOTIFICATION_RUNLOOP_INTERVAL,
    });
    const instance = new DesktopNotificationsManagerMain(manager);
    const { _cleanup: cleanup } = instance;
    cleanup.add(() => manager.destroy());
    cleanup.add(() => provider.clearAllNotifications());
    cleanup.add(auth.subscribe('loggedOut', () => manager.cancelAllNotification()));
    // Timers stand still while the computer sleeps.
    cleanup.add(shell.power.on('resume', () => manager.showDueNotifications()));
    // This comes before the other click listeners, so that pages receive a click before its deep link.
    cleanup.add(handleNotificationMessages(shell.messages, manager));

    const open = (parameters: Record<string, string>) => sendDeepLink(new Map(Object.entries(parameters)));
    cleanup.add(
      manager.addNotificationClickListener(({ type, meta }) => {
        if (type === NotificationType.PUSH_NOTIFICATION) open(getPushDeepLink(meta));
        // The page that scheduled the notification opens the event itself.
        if (type === NotificationType.CALENDAR_EVENT) bringToFront();
      }),
    );
    const taskReminders = TaskReminderNotificationManager.create({
      i18n,
      manager,
      onTaskNotificationClick: ({ taskId }) => open({ action: 'opentask', taskid: taskId }),
    });
    const cardReminders = CardReminderNotificationManager.create({
      i18n,
      manager,
      onCardNotificationClick: ({ cardId }) => open({ action: 'opencard', cardid: cardId }),
    });
    const syncNotifications = SyncNotifications.create({ sync, manager, taskReminders, cardReminders });
    for (const member of [taskReminders, cardReminders, syncNotifications])
      cleanup.add(() => member.destroy());
    return instance;
  }

  private readonly _cleanup = new Cleanup();

  constructor(readonly manager: NotificationManager) {}

  destroy(): void {
    this._cleanup.run();
  }
}

/** A push carries its deep link as the query of the URL in `customData.action`. */
function getPushDeepLink(meta: ScheduledNotification['meta']): Record<string, string> {
  const { action } = (meta?.customData ?? {}) as { action?: unknown };
  if (typeof action !== 'string' || !URL.canParse(action)) return { action: 'opennotificationcenter' };
  return Object.fromEntries(new URL(action).searchParams);
}
