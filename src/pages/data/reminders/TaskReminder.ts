import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import type { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { isRepeatingMethod, isTaskRecurring } from '../tasks/taskPredicates';

/**
 * The fields of a task that define its reminder. `status` is absent for a task that has not been created yet.
 */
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

/** Returns whether this is a "Someday" reminder: a one-time reminder with no due date. */
export function isOneTimeSomedayReminder(reminder: TaskReminder): boolean {
  return !reminder.dueDate && hasOneTimeAlert(reminder);
}

export function isRepeatReminder(reminder: TaskReminder, now: number): boolean {
  const { dueDate, alert, repeatingMethod, status = TaskStatus.UNCHECKED } = reminder;
  return Boolean(dueDate) && isTaskRecurring({ dueDate, alert, repeatingMethod, status }, now);
}

/** Returns whether an alarm is set for the due time, even if that time has passed. */
export function isAlarmOn({ alert }: TaskReminder): boolean {
  return alert?.type === TaskAlertType.OFFSET && alert.offset === 0;
}
