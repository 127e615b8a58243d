import { groupBy } from 'es-toolkit';
import type { CalendarProviderState } from '../records/CalendarProviderRecord';
import type { CalendarEventNotificationManager } from './CalendarEventNotificationManager';
import { CalendarsMachine } from './CalendarsMachine';
import { getVisibleEvents } from './getVisibleEvents';

export { CalendarEventNotificationManager } from './CalendarEventNotificationManager';

function updateNotifications(
  notifications: CalendarEventNotificationManager,
  providerStates: readonly CalendarProviderState[],
): void {
  notifications.cancelAllNotifications();
  const events = groupBy(getVisibleEvents(providerStates), ({ calendarId }) => calendarId);
  for (const [id, group] of Object.entries(events)) notifications.updateNotifications(id, group);
}

/** Starts the machine, which waits for a token and keeps the notifications of today's events up to date. */
export function startCalendarsMachine(notifications: CalendarEventNotificationManager): CalendarsMachine {
  return new CalendarsMachine({
    updateNotifications: (providerStates) => updateNotifications(notifications, providerStates),
    resetNotifications: () => notifications.cancelAllNotifications(),
  });
}
