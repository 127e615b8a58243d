import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskStatus } from '../../../model/enums/TaskStatus';
import type { TaskRecord } from '../../../model/records/TaskRecord';

type Task = Pick<TaskRecord, 'status' | 'deleted' | 'parentGlobalTaskId'>;

function isLive({ status, deleted }: Task): boolean {
  return (status === TaskStatus.UNCHECKED || status === TaskStatus.CHECKED) && deleted !== 1;
}

export function isSubTask({ parentGlobalTaskId }: Pick<TaskRecord, 'parentGlobalTaskId'>): boolean {
  return Boolean(parentGlobalTaskId);
}

/** Whether task views show it. */
export function isTaskVisibleInGroup(task: Task): boolean {
  return isLive(task) && task.parentGlobalTaskId == null;
}

/** Whether its parent shows it. */
export function isSubTaskVisible(task: Task): boolean {
  return isLive(task) && task.parentGlobalTaskId != null;
}

/** The name under which rows and searches know it. */
export const isSubTaskVisibleInGroup = isSubTaskVisible;

export function isRepeatingMethod(method: TaskRepeatingMethod | null | undefined): boolean {
  return method != null && method !== TaskRepeatingMethod.TASK_REPEAT_OFF;
}

/** Whether the task is open and its series has not ended. The due date 0 counts as one. */
export function isTaskRecurring(
  task: Pick<TaskRecord, 'dueDate' | 'status' | 'repeatingMethod' | 'alert'>,
  now: number,
): boolean {
  const { dueDate, status, repeatingMethod, alert } = task;
  if (dueDate == null || status !== TaskStatus.UNCHECKED || !isRepeatingMethod(repeatingMethod) || !alert) {
    return false;
  }
  if (alert.repeatEndType === TaskAlertRepeatEndType.REPEAT_END_NEVER) return true;
  return alert.repeatEndsOn != null && alert.repeatEndsOn > now;
}

/** Whether there is anything left to ring for. */
export function canTaskReminderAlarm(
  dueDate: number | null | undefined,
  repeatingMethod: TaskRepeatingMethod | null | undefined,
  repeatEndsOn: number | null | undefined,
  now: number,
): boolean {
  if (dueDate == null || dueDate <= now) return false;
  return !isRepeatingMethod(repeatingMethod) || repeatEndsOn == null || repeatEndsOn > dueDate;
}
