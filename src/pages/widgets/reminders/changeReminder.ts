import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { areTaskAlertRecordsEqual } from '../../data/reminders/areTaskAlertRecordsEqual';
import { setOneTimeReminder } from '../../data/reminders/oneTimeReminder';
import type { TaskReminder } from '../../data/reminders/TaskReminder';

/** Unlike `areRemindersEqual`, this compares every field the editor can change, including the alarm. */
export function areTasksReminderEqual(a: TaskReminder, b: TaskReminder): boolean {
  return (
    (a.dueDate || null) === (b.dueDate || null) &&
    a.repeatingMethod === b.repeatingMethod &&
    a.alert?.offset === b.alert?.offset &&
    areTaskAlertRecordsEqual(a.alert, b.alert)
  );
}

/** Applies `change` to a copy of the task's reminder. Returns the same task if nothing changed. */
export function changeReminder(task: TaskRecord, change: (reminder: TaskReminder) => void): TaskRecord {
  const { dueDate, alert, repeatingMethod, status } = task;
  const reminder = { dueDate, alert, repeatingMethod, status };
  change(reminder);
  return areTasksReminderEqual(task, reminder) ? task : TaskRecord.create({ ...task, ...reminder, dirty: 1 });
}

/** Creates the reminder fields for a new task. A null time means "Someday". */
export function createOneTimeReminder(time: number | null): TaskReminder {
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  setOneTimeReminder(reminder, time);
  return reminder;
}
