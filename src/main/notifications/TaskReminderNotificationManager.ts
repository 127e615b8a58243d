import { Cleanup } from '../../base/Cleanup';
import type { VelmoI18n } from '../../i18n/VelmoI18n';
import { NotificationType } from '../../model/enums/NotificationType';
import { TaskAlertType } from '../../model/enums/TaskAlertType';
import { TaskStatus } from '../../model/enums/TaskStatus';
import type { TaskRecord } from '../../model/records/TaskRecord';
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

  constructor(private readonly _options: Options) {}

  updateTasksReminderNotifications(tasks: Iterable<TaskRecord>): void {
    for (const task of tasks) this._update(task);
  }

  /** Call when only the titles have changed, so that snoozed reminders still ring. */
  renameTasksReminderNotifications(tasks: Iterable<TaskRecord>): void {
    const { i18n, manager } = this._options;
    for (const { id, title } of tasks) {
      manager.renameNotification(
        getReminderNotificationIdForTaskId(id),
        getReminderContent(i18n, title).title,
      );
    }
  }

  cancelTasksReminderNotifications(taskIds: Iterable<string>): void {
    for (const taskId of taskIds) {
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
    if (dueDate === undefined) return;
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
