/*
 * Tests the notification manager for calendar events against a fake of the desktop bridge.
 * Scheduled notifications end up in a map and click listeners in an array, so a test can inspect
 * the first and call the second by hand.
 */
import { expect, test, vi } from 'vitest';
import { englishLocaleData } from '../../../../i18n/locale/englishLocaleData';
import { VelmoI18n } from '../../../../i18n/VelmoI18n';
import { NotificationType } from '../../../../model/enums/NotificationType';
import { CalendarEventRecord } from '../records/CalendarEventRecord';
import { CalendarEventNotificationManager } from './CalendarEventNotificationManager';

function create() {
  // Keyed by notification ID, so scheduling an ID again replaces the earlier entry.
  const scheduled = new Map<string, { dueDate?: number; expiresAt?: number; body?: string; meta?: object }>();
  const clicks: ((click: { id: string; type: NotificationType; meta?: object }) => void)[] = [];
  const onNotificationClick = vi.fn();
  const notifications = CalendarEventNotificationManager.create({
    i18n: new VelmoI18n(englishLocaleData),
    onNotificationClick,
    manager: {
      scheduleNotification: (notification) => void scheduled.set(notification.id, notification),
      cancelNotification: (id) => void scheduled.delete(id),
      cancelAllNotification: () => scheduled.clear(),
      addNotificationClickListener: (listener) => {
        clicks.push(listener as (typeof clicks)[number]);
        return () => {};
      },
    },
  });
  return { notifications, scheduled, clicks, onNotificationClick };
}

/**
 * The times carry no offset, and the expected ones are built as local times too, so the test holds
 * in any time zone. The colon in the ID exercises the escaping.
 */
const event = CalendarEventRecord.create({
  id: 'a:b',
  calendarId: 'anna@example.com',
  summary: 'Review',
  startDateTime: '2030-05-06T09:00:00',
  endDateTime: '2030-05-06T10:00:00',
});

test('an event is announced ten minutes before it starts and no longer once it is over, unless it lasts all day', () => {
  const { notifications, scheduled } = create();
  notifications.updateNotifications(event.calendarId, [event]);
  const [[id, notification] = []] = scheduled;
  // Both parts are encoded, which leaves the plain colons as unambiguous separators.
  expect(id).toBe('calendar-event:anna%40example.com:a%3Ab');
  expect(notification?.dueDate).toBe(new Date('2030-05-06T08:50').getTime());
  expect(notification?.expiresAt).toBe(new Date('2030-05-06T10:00').getTime());
  expect(notification?.body).toMatch(/9:00.*10:00/);

  // The same event as an all-day one has to cancel the notification scheduled above.
  notifications.updateNotifications(event.calendarId, [{ ...event, isAllDay: true }]);
  expect(scheduled.size).toBe(0);
});

test('only a click on a calendar notification opens an event', () => {
  const { clicks, onNotificationClick } = create();
  // Both clicks carry the same data, so the type alone makes the difference.
  const meta = { calendarId: 'c', eventId: 'e' };
  clicks[0]?.({ id: '1', type: NotificationType.PUSH_NOTIFICATION, meta });
  expect(onNotificationClick).not.toHaveBeenCalled();
  clicks[0]?.({ id: '2', type: NotificationType.CALENDAR_EVENT, meta });
  expect(onNotificationClick).toHaveBeenCalledWith(meta);
});
