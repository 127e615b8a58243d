import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskRecord } from '../../../model/records/TaskRecord';
import { areTaskAlertRecordsEqual } from '../../data/reminders/areTaskAlertRecordsEqual';
import { setOneTimeReminder } from '../../data/reminders/oneTimeReminder';
import type { TaskReminder } from '../../data/reminders/TaskReminder';

/** Unlike `areRemindersEqual` it sees every field that an editor changes, the alarm too. */
export function areTasksReminderEqual(a: TaskReminder, b: TaskReminder): boolean {
  return (
    (a.dueDate || null) === (b.dueDate || null) &&
    a.repeatingMethod === b.repeatingMethod &&
    a.alert?.offset === b.alert?.offset &&
    areTaskAlertRecordsEqual(a.alert, b.alert)
  );
}

/** A copy of the task with what `change` did to its reminder, or the task itself when that was nothing. */
export function changeReminder(task: TaskRecord, change: (reminder: TaskReminder) => void): TaskRecord {
  const { dueDate, alert, repeatingMethod, status } = task;
  const reminder = { dueDate, alert, repeatingMethod, status };
  change(reminder);
  return areTasksReminderEqual(task, reminder) ? task : TaskRecord.create({ ...task, ...reminder, dirty: 1 });
}

/** For a task that doesn't exist yet. Null stands for some day. */
export function createOneTimeReminder(time: number | null): TaskReminder {
  const reminder = { dueDate: null, alert: null, repeatingMethod: TaskRepeatingMethod.TASK_REPEAT_OFF };
  setOneTimeReminder(reminder, time);
  return reminder;
}
