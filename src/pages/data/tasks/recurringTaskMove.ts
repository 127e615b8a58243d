import { getISODay } from 'date-fns';
import { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { createRepeatDays, getIsoWeekdayListByTaskAlertRepeatDays } from '../../../model/tasks/repeatDays';
import { calculateTaskAlertRepeatEndsOn } from '../reminders/calculateTaskAlertRepeatEndsOn';
import { getAlertNextRepeatNextOccurrence } from '../reminders/repeatReminder';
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
  const model = updateTask({ model: task, key: 'position', value: position, clientSyncCounter });
  return changeRecurringTaskDueDate({ task: model, dueDate, changeType, now, clientSyncCounter });
}

/** Changes the due date of a repeating task, and its rule accordingly. */
export function changeRecurringTaskDueDate({
  task,
  dueDate,
  changeType,
  now,
  clientSyncCounter,
}: Omit<RecurringTaskMove, 'position'>): TaskRecord {
  const model = updateTask({ model: task, key: 'dueDate', value: dueDate, clientSyncCounter });
  const { alert } = task;
  if (!alert) return model;
  const updateAlert = (value: TaskAlertRecord | null) =>
    updateTask({ model, key: 'alert', value, clientSyncCounter });
  if (!dueDate) return updateAlert(null);
  if (changeType === ReccurrentTaskDueDateChangeType.ALL_RECURRENCES) {
    return updateAlert(restartSeries(task, alert, dueDate, now));
  }
  // After an earlier due date, the next occurrence would be the one that is being moved.
  const next = alert.repeatNextOccurrence;
  const isMissing = next === task.dueDate || (next === null && dueDate < (task.dueDate ?? 0));
  return isMissing
    ? updateAlert(alert.set('repeatNextOccurrence', getAlertNextRepeatNextOccurrence(task, now)))
    : model;
}

function restartSeries(
  { dueDate, repeatingMethod }: TaskRecord,
  alert: TaskAlertRecord,
  startsOn: number,
  now: number,
): TaskAlertRecord {
  const moved = { ...alert, repeatStartsOn: startsOn, repeatNextOccurrence: startsOn };
  // Move the weekday too, or a Monday task moved to Tuesday would return to Monday the week after.
  if (repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_WEEK && alert.repeatDays) {
    const days = getIsoWeekdayListByTaskAlertRepeatDays(alert.repeatDays, IsoWeekday.MONDAY);
    const moving = days.length === 1 ? days[0] : getISODay(dueDate || startsOn);
    const others = days.filter((day) => day !== moving);
    // An occurrence that was moved by itself before may be on none of the days.
    if (others.length < days.length)
      moved.repeatDays = createRepeatDays([...others, getISODay(startsOn) as IsoWeekday]);
  }
  moved.repeatEndsOn = calculateTaskAlertRepeatEndsOn({ ...moved, dueDate: startsOn, repeatingMethod, now });
  return TaskAlertRecord.create(moved);
}
