/*
 * Compares the schedules of two reminders in stages: the due date and repeating method first, then
 * either the one-time alert or, for a repeating task, its end and its rule. The helpers rely on
 * the earlier checks, so they read the method or the end type from one side only and use it for
 * both.
 */
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { getValidTaskAlertRepeatInterval } from '../../../model/tasks/findNextOccurrence';
import { isOneTimeSomedayReminder, type TaskReminder } from './TaskReminder';

/**
 * Returns whether two reminders have the same schedule. For repeating reminders, the alarm and the start date
 * are ignored.
 */
export function areRemindersEqual(a: TaskReminder, b: TaskReminder): boolean {
  if (a === b) return true;
  // An undefined due date counts as the same as a null one.
  if ((a.dueDate ?? null) !== (b.dueDate ?? null) || a.repeatingMethod !== b.repeatingMethod) return false;
  if (a.repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_OFF) return areOneTimeAlertsEqual(a, b);
  if (!a.alert || !b.alert) return false;
  return areEndsEqual(a.alert, b.alert) && areRulesEqual(a.repeatingMethod, a.alert, b.alert);
}

function areOneTimeAlertsEqual(a: TaskReminder, b: TaskReminder): boolean {
  // With an alert on one side only, this yields false; with null on both sides, true.
  if (!a.alert || !b.alert) return a.alert === b.alert;
  if (isOneTimeSomedayReminder(a)) return true;
  return a.alert.type === b.alert.type && a.alert.offset === b.alert.offset;
}

function areEndsEqual(a: TaskAlertRecord, b: TaskAlertRecord): boolean {
  if (a.repeatEndType !== b.repeatEndType) return false;
  switch (a.repeatEndType) {
    case TaskAlertRepeatEndType.REPEAT_END_NEVER:
      return true;
    case TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES:
      // The count alone doesn't decide: three occurrences counted from different starts end on
      // different days.
      return (
        a.repeatEndsOn === b.repeatEndsOn && a.repeatEndsAfterOccurrences === b.repeatEndsAfterOccurrences
      );
    case TaskAlertRepeatEndType.REPEAT_END_ON_DATE:
      return a.repeatEndsOn === b.repeatEndsOn;
    default:
      throw new Error(`areRemindersEqual(): No support for "${a.repeatEndType}" of AlertRepeatEndType`);
  }
}

function areRulesEqual(method: TaskRepeatingMethod, a: TaskAlertRecord, b: TaskAlertRecord): boolean {
  // Both intervals are normalized alike, so raw values that lead to the same valid interval count
  // as equal.
  const [intervalA, intervalB] = [a, b].map(({ repeatInterval }) =>
    getValidTaskAlertRepeatInterval(repeatInterval),
  );
  if (intervalA !== intervalB || (a.repeatNextOccurrence ?? null) !== (b.repeatNextOccurrence ?? null)) {
    return false;
  }
  // Weekdays matter only to a weekly rule and the month type only to a monthly one. Values left in
  // these fields by another method are ignored.
  switch (method) {
    case TaskRepeatingMethod.TASK_REPEAT_DAY:
    case TaskRepeatingMethod.TASK_REPEAT_YEAR:
      return true;
    case TaskRepeatingMethod.TASK_REPEAT_WEEK:
      return a.repeatDays === b.repeatDays;
    case TaskRepeatingMethod.TASK_REPEAT_MONTH:
      return a.repeatMonthType === b.repeatMonthType;
    default:
      throw new Error(`areRemindersEqual(): No support for "${method}" of TaskRepeatingMethod`);
  }
}
