import { groupBy } from 'es-toolkit';
import { type ActorRefFrom, createActor } from 'xstate';
import type { CalendarProviderState } from '../records/CalendarProviderRecord';
import type { CalendarEventNotificationManager } from './CalendarEventNotificationManager';
import { calendarsMachine } from './calendarsMachine';
import { getVisibleEvents } from './getVisibleEvents';

export { CalendarEventNotificationManager } from './CalendarEventNotificationManager';

export type CalendarsActor = ActorRefFrom<typeof calendarsMachine>;

function updateNotifications(
  notifications: CalendarEventNotificationManager,
  providerStates: readonly CalendarProviderState[],
): void {
  notifications.cancelAllNotifications();
  const events = groupBy(getVisibleEvents(providerStates), ({ calendarId }) => calendarId);
  for (const [id, group] of Object.entries(events)) notifications.updateNotifications(id, group);
}

/** Starts the machine, which waits for a token and keeps the notifications of today's events up to date. */
export function startCalendarsMachine(notifications: CalendarEventNotificationManager): CalendarsActor {
  const machine = calendarsMachine.provide({
    actions: {
      updateNotifications: ({ context }) => updateNotifications(notifications, context.providerStates),
      resetNotifications: () => notifications.cancelAllNotifications(),
    },
  });
  return createActor(machine).start();
}
