/*
 * Checks on fake timers that the manager aligns its checks to multiples of the interval.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { NotificationType } from '../../model/enums/NotificationType';
import { NotificationManager } from './NotificationManager';

afterEach(() => void vi.useRealTimers());

test('a reminder rings at its full minute, whatever the second in which the application started', () => {
  vi.useFakeTimers({ now: new Date('2027-03-10T10:00:17') });
  const show = vi.fn();
  const manager = NotificationManager.create({
    provider: { show, onNotificationClick: () => () => {}, onSnooze: () => () => {} },
    interval: 30_000,
  });
  const dueDate = Date.parse('2027-03-10T10:02');
  manager.scheduleNotification({ id: 'call', type: NotificationType.TASK_REMINDER, title: 'Call', dueDate });
  // From 10:00:17 this runs to 10:01:59, past the checks at 10:00:30, 10:01:00 and 10:01:30. One
  // more second reaches the check at 10:02:00, where the reminder is due.
  vi.advanceTimersByTime(102_000);
  expect(show).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  expect(show).toHaveBeenCalledOnce();
  manager.destroy();
});
