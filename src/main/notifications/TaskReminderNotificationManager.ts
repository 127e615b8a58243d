import { Cleanup } from '../../base/Cleanup';
import type { VelmoI18n } from '../../i18n/VelmoI18n';
import { NotificationType } from '../../model/enums/NotificationType';
import { TaskAlertType } from '../../model/enums/TaskAlertType';
import { TaskStatus } from '../../model/enums/TaskStatus';
import type { TaskRecord } from '../../model/records/TaskRecord';
import { findNextOccurrence } from '../../model/tasks/findNextOccurrence';
import { getReminderContent } from './getReminderContent';
import type { NotificationManager } from './NotificationManager';

const TASK_REMINDER_NOTIFICATION_PREFIX = 'taskReminder-';

interface Options {
  i18n: VelmoI18n;
  manager: NotificationManager;
  onTaskNotificationClick(meta: { taskId: string }): void;
}

const getReminderNotificationIdForTaskId = (taskId: string) => TASK_REMINDER_NOTIFICATION_PREFIX + taskId;

/** Past times are returned too: only the manager knows whether the reminder has been shown yet. */
function calcReminderNotificationTimeForTask({ status, alert, dueDate }: TaskRecord): number | undefined {
  const ringsAtDueDate = alert?.type === TaskAlertType.OFFSET && alert.offset === 0;
  return status === TaskStatus.UNCHECKED && ringsAtDueDate && dueDate ? dueDate : undefined;
}

/** Schedules the reminders of tasks and reports clicks on them. */
export class TaskReminderNotificationManager {
  static create(options: Options): TaskReminderNotificationManager {
    const reminders = new TaskReminderNotificationManager(options);
    reminders._cleanup.add(
      options.manager.addNotificationClickListener(({ type, meta }) => {
        if (type !== NotificationType.TASK_REMINDER || typeof meta?.taskId !== 'string') return;
        options.onTaskNotificationClick({ taskId: meta.taskId });
      }),
    );
    return reminders;
  }

  private readonly _cleanup = new Cleanup();
  /** The open tasks with a reminder that repeat, and for when each was scheduled last. */
  private readonly _repeating = new Map<string, { readonly task: TaskRecord; readonly time: number }>();

  constructor(private readonly _options: Options) {}

  updateTasksReminderNotifications(tasks: Iterable<TaskRecord>): void {
    for (const task of tasks) this._update(task);
  }

  /**
   * Schedules the next reminder of repeating tasks whose last one was due by `time`. A daily task that was forgotten, or
   * done but not ticked, must still ring on the next day.
   */
  repeatTasksReminderNotifications(time: number): void {
    for (const { task, time: last } of this._repeating.values()) {
      const next = last <= time ? findNextOccurrence(task, time) : null;
      if (next !== null) this._schedule(task, next);
    }
  }

  /** Call when only the titles have changed, so that snoozed reminders still ring. */
  renameTasksReminderNotifications(tasks: Iterable<TaskRecord>): void {
    const { i18n, manager } = this._options;
    for (const task of tasks) {
      const { id, title } = task;
      const repeating = this._repeating.get(id);
      if (repeating) this._repeating.set(id, { ...repeating, task });
      manager.renameNotification(
        getReminderNotificationIdForTaskId(id),
        getReminderContent(i18n, title).title,
      );
    }
  }

  cancelTasksReminderNotifications(taskIds: Iterable<string>): void {
    for (const taskId of taskIds) {
      this._repeating.delete(taskId);
      this._options.manager.cancelNotification(getReminderNotificationIdForTaskId(taskId));
    }
  }

  destroy(): void {
    this._cleanup.run();
  }

  private _update(task: TaskRecord): void {
    // Also ends a snooze, which would otherwise ring for an occurrence that has been completed or moved.
    this.cancelTasksReminderNotifications([task.id]);
    const dueDate = calcReminderNotificationTimeForTask(task);
    if (dueDate !== undefined) this._schedule(task, dueDate);
  }

  private _schedule(task: TaskRecord, dueDate: number): void {
    if (findNextOccurrence(task, dueDate) === null) this._repeating.delete(task.id);
    else this._repeating.set(task.id, { task, time: dueDate });
    this._options.manager.scheduleNotification({
      id: getReminderNotificationIdForTaskId(task.id),
      type: NotificationType.TASK_REMINDER,
      dueDate,
      createContent: () => ({
        ...getReminderContent(this._options.i18n, task.title),
        meta: { taskId: task.id },
      }),
    });
  }
}
