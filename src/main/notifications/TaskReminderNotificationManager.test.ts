/*
 * Plays through one snoozed task reminder with the real notification manager and a provider whose
 * snoozes the test emits itself.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { createSingleEventEmitter } from '../../base/createSingleEventEmitter';
import { TaskAlertType } from '../../model/enums/TaskAlertType';
import type { ScheduledNotification } from '../../model/ipc/ScheduledNotification';
import { TaskAlertRecord } from '../../model/records/TaskAlertRecord';
import { TaskRecord } from '../../model/records/TaskRecord';
import { createMainI18n } from '../createMainI18n';
import { NotificationManager, type NotificationSnooze } from './NotificationManager';
import { TaskReminderNotificationManager } from './TaskReminderNotificationManager';

const HOUR = 3_600_000;

afterEach(() => void vi.useRealTimers());

test('a snoozed reminder does not ring again once its occurrence has been completed', () => {
  // Starting at 0 makes a due date equal to the time that has passed in the test.
  vi.useFakeTimers({ now: 0 });
  const shown: ScheduledNotification[] = [];
  const snoozes = createSingleEventEmitter<NotificationSnooze>();
  const provider = {
    show: (notification: ScheduledNotification) => void shown.push(notification),
    onNotificationClick: () => () => {},
    onSnooze: snoozes.on,
  };
  const manager = NotificationManager.create({ provider });
  const reminders = TaskReminderNotificationManager.create({
    i18n: createMainI18n(null),
    manager,
    onTaskNotificationClick() {},
  });
  const alert = TaskAlertRecord.create({ type: TaskAlertType.OFFSET });
  const task = TaskRecord.create({ id: 'walk', title: 'Walk', alert, dueDate: HOUR });
  // Continues from where the last call stopped, so the calls below reach hours 1, 2, 24 and 25.
  const countAfter = (hours: number) => {
    vi.advanceTimersByTime(hours * HOUR);
    return shown.length;
  };

  reminders.updateTasksReminderNotifications([task]);
  expect(countAfter(1)).toBe(1);
  const [notification] = shown as [ScheduledNotification];
  snoozes.emit({ notification, durationInMinutes: 60 });
  expect(countAfter(1)).toBe(2);
  // At hour 2 this sets the snoozed copy to hour 3.
  snoozes.emit({ notification, durationInMinutes: 60 });
  // Moving the due date to hour 25 stands for completing the occurrence. It cancels the copy, so
  // nothing rings at hour 3 and the count is still 2 at hour 24.
  reminders.updateTasksReminderNotifications([task.set('dueDate', 25 * HOUR)]);
  expect(countAfter(22)).toBe(2);
  expect(countAfter(1)).toBe(3);
  manager.destroy();
});
