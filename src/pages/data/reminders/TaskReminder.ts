import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import type { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { isRepeatingMethod, isTaskRecurring } from '../tasks/taskPredicates';

/** The fields of a task that make its reminder. A task that doesn't exist yet has no status. */
export interface TaskReminder {
  dueDate: number | null;
  alert: TaskAlertRecord | null;
  repeatingMethod: TaskRepeatingMethod;
  readonly status?: TaskStatus;
}

function hasOneTimeAlert({ alert, repeatingMethod }: TaskReminder): boolean {
  return alert != null && !isRepeatingMethod(repeatingMethod);
}

export function isOneTimeReminder(reminder: TaskReminder): boolean {
  return Boolean(reminder.dueDate) && hasOneTimeAlert(reminder);
}

/** A reminder that waits for a time. */
export function isOneTimeSomedayReminder(reminder: TaskReminder): boolean {
  return !reminder.dueDate && hasOneTimeAlert(reminder);
}

export function isRepeatReminder(reminder: TaskReminder, now: number): boolean {
  const { dueDate, alert, repeatingMethod, status = TaskStatus.UNCHECKED } = reminder;
  return Boolean(dueDate) && isTaskRecurring({ dueDate, alert, repeatingMethod, status }, now);
}

/** Whether it rings, or has rung, when the task is due. */
export function isAlarmOn({ alert }: TaskReminder): boolean {
  return alert?.type === TaskAlertType.OFFSET && alert.offset === 0;
}
