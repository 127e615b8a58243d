import type { CalendarEventNotificationManager } from './CalendarEventNotificationManager';
import { CalendarsMachine } from './CalendarsMachine';
import { getVisibleEvents } from './getVisibleEvents';

export { CalendarEventNotificationManager } from './CalendarEventNotificationManager';

/** Starts the machine, which waits for a token and keeps the notifications of the next events up to date. */
export function startCalendarsMachine(notifications: CalendarEventNotificationManager): CalendarsMachine {
  return new CalendarsMachine({
    updateNotifications: (providerStates) =>
      notifications.replaceNotifications(getVisibleEvents(providerStates)),
    resetNotifications: () => notifications.cancelAllNotifications(),
  });
}
