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

/** Returns whether the task is a top-level task that is neither archived nor deleted. */
export function isTaskVisibleInGroup(task: Task): boolean {
  return isLive(task) && task.parentGlobalTaskId == null;
}

/** Returns whether the task is a sub-task that is neither archived nor deleted. */
export function isSubTaskVisible(task: Task): boolean {
  return isLive(task) && task.parentGlobalTaskId != null;
}

/** An alias of `isSubTaskVisible`, named to match `isTaskVisibleInGroup`. */
export const isSubTaskVisibleInGroup = isSubTaskVisible;

export function isRepeatingMethod(method: TaskRepeatingMethod | null | undefined): boolean {
  return method != null && method !== TaskRepeatingMethod.TASK_REPEAT_OFF;
}

/** Returns whether the task is open and has a series that has not ended. A due date of 0 counts as set. */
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

/** Returns whether the reminder can still fire: it is due in the future and before the end of its series. */
export function canTaskReminderAlarm(
  dueDate: number | null | undefined,
  repeatingMethod: TaskRepeatingMethod | null | undefined,
  repeatEndsOn: number | null | undefined,
  now: number,
): boolean {
  if (dueDate == null || dueDate <= now) return false;
  return !isRepeatingMethod(repeatingMethod) || repeatEndsOn == null || repeatEndsOn > dueDate;
}
