import { getISODay } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { calculateTaskAlertRepeatEndsOn } from '../reminders/calculateTaskAlertRepeatEndsOn';
import { createRepeatDays } from '../reminders/repeatDays';
import { isSameTimeGroup } from './localDates';
import { updateTask } from './updateTask';

/**
 * Whether a new due date applies to the whole series of a repeating task or only to the current occurrence.
 */
export enum ReccurrentTaskDueDateChangeType {
  ALL_RECURRENCES = 0,
  ONLY_THIS = 1,
}

interface RecurringTaskMove {
  task: TaskRecord;
  dueDate: number | null;
  position: string;
  changeType: ReccurrentTaskDueDateChangeType;
  now: number;
  clientSyncCounter: number;
}

/**
 * Moves a repeating task to another day. Returns the same record if the task has no alert or the day is
 * unchanged. A due date of null stops the repetition.
 */
export function moveRecurringTask({
  task,
  dueDate,
  position,
  changeType,
  now,
  clientSyncCounter,
}: RecurringTaskMove): TaskRecord {
  if (!task.alert || isSameTimeGroup(task.dueDate, dueDate)) return task;
  let model = updateTask({ model: task, key: 'position', value: position, clientSyncCounter });
  model = updateTask({ model, key: 'dueDate', value: dueDate, clientSyncCounter });
  return syncWithNewRecurringTaskAlert({
    task: model,
    newDueDate: dueDate,
    changeType,
    now,
    clientSyncCounter,
  });
}

/** Updates a repeating task's rule to match its new due date. */
export function syncWithNewRecurringTaskAlert({
  task: model,
  newDueDate,
  changeType,
  now,
  clientSyncCounter,
}: Omit<RecurringTaskMove, 'dueDate' | 'position'> & { newDueDate: number | null }): TaskRecord {
  if (!model.alert) return model;
  if (newDueDate === null) return updateTask({ model, key: 'alert', value: null, clientSyncCounter });
  if (changeType === ReccurrentTaskDueDateChangeType.ONLY_THIS) return model;
  const value = restartSeries(model.alert, model.repeatingMethod, newDueDate, now);
  return updateTask({ model, key: 'alert', value, clientSyncCounter });
}

function restartSeries(
  alert: TaskAlertRecord,
  repeatingMethod: TaskRepeatingMethod,
  startsOn: number,
  now: number,
): TaskAlertRecord {
  const moved = { ...alert, repeatStartsOn: startsOn, repeatNextOccurrence: startsOn };
  // Move the weekday too, or a Monday task moved to Tuesday would return to Monday the week after.
  const hasSingleDay = alert.repeatDays?.replaceAll('0', '') === '1';
  if (repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_WEEK && hasSingleDay) {
    moved.repeatDays = createRepeatDays([getISODay(startsOn) as IsoWeekday]);
  }
  if (alert.repeatEndType === TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES) {
    const series = { ...moved, dueDate: startsOn, repeatingMethod, repeatEndsOn: null, now };
    moved.repeatEndsOn = calculateTaskAlertRepeatEndsOn(series);
  }
  return TaskAlertRecord.create(moved);
}
