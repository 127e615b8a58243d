/*
 * Links page messages to the notification manager in both directions. Clicks and show requests
 * from the manager are broadcast to the pages, while mute, schedule and cancel messages from the
 * pages become calls on the manager. Data from a page arrives untyped, so its shape is checked
 * before the manager sees it.
 */
import { Cleanup } from '../../base/Cleanup';
import { logError } from '../../base/logError';
import { NotificationType } from '../../model/enums/NotificationType';
import { DesktopIpcAction } from '../../model/ipc/DesktopIpcAction';
import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import type { ShellMessages } from '../../platform/DesktopShell';
import type { NotificationManager } from './NotificationManager';

/**
 * Checks the types of the fields, not their values. The body may be null or missing, whereas the
 * two times may be missing but not null.
 */
function isScheduledNotification(value: unknown): value is ScheduledNotification {
  // The empty object stands in for null and undefined, which can't be destructured. Their fields
  // then fail the checks below.
  const { id, type, title, body, dueDate, expiresAt } = (value ?? {}) as Record<string, unknown>;
  return (
    typeof id === 'string' &&
    typeof type === 'number' &&
    typeof title === 'string' &&
    (body == null || typeof body === 'string') &&
    (dueDate === undefined || typeof dueDate === 'number') &&
    (expiresAt === undefined || typeof expiresAt === 'number')
  );
}

/** Connects the pages to the notification manager. Returns the function that disconnects them. */
export function handleNotificationMessages(
  messages: ShellMessages,
  manager: NotificationManager,
): () => void {
  const cleanup = new Cleanup();
  const subscriptions = [
    manager.addNotificationClickListener((click) =>
      messages.broadcast(DesktopIpcAction.NOTIFICATIONS_CLICK, click),
    ),
    manager.addNotificationShowRequestedListener((request) =>
      messages.broadcast(DesktopIpcAction.NOTIFICATIONS_SHOW_REQUEST, request),
    ),
    messages.onRead(DesktopIpcAction.NOTIFICATIONS_READ_MUTE, () => ({ isMuted: manager.isMuted() })),
    messages.onSend(DesktopIpcAction.NOTIFICATIONS_SET_MUTE, (_, event) => {
      // Only a literal true mutes. A missing event or another value counts as false and unmutes.
      const isMuted = (event as { isMuted?: unknown } | undefined)?.isMuted === true;
      if (isMuted) manager.mute();
      else manager.unmute();
      // This follows the change to the manager, so a page that reads the mute state in response
      // gets the new one.
      messages.broadcast(DesktopIpcAction.NOTIFICATIONS_MUTE_CHANGE, { isMuted });
    }),
    messages.onSend(DesktopIpcAction.NOTIFICATIONS_SCHEDULE, (_, notification) => {
      if (isScheduledNotification(notification)) manager.scheduleNotification(notification);
      else logError('A page scheduled an invalid notification', 'handleNotificationMessages()');
    }),
    messages.onSend(DesktopIpcAction.NOTIFICATIONS_CANCEL, (_, id) => {
      if (typeof id === 'string') manager.cancelNotification(id);
    }),
    // Pages only schedule calendar events. They cancel all on every refresh, which must not drop reminders.
    messages.onSend(DesktopIpcAction.NOTIFICATIONS_CANCEL_ALL, () =>
      manager.cancelNotificationsOfType(NotificationType.CALENDAR_EVENT),
    ),
  ];
  // Each registration above has already taken effect and returned its own unsubscriber, which is
  // kept here for the returned function.
  for (const unsubscribe of subscriptions) cleanup.add(unsubscribe);
  return () => cleanup.run();
}
