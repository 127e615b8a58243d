import { addMinutes, startOfMinute } from 'date-fns';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskReminder } from './TaskReminder';

/** An alert rings at the due time exactly in this form. */
export const ALARM_ON = { type: TaskAlertType.OFFSET, offset: 0 };
const ALARM_OFF = { type: TaskAlertType.NONE, offset: -1 };

const WITHOUT_REPEAT = {
  repeatDays: null,
  repeatInterval: null,
  repeatMonthType: null,
  repeatStartsOn: null,
  repeatEndsOn: null,
  repeatEndsAfterOccurrences: null,
  repeatNextOccurrence: null,
};

/** Null stands for some day: a reminder that waits for a time. */
export function setOneTimeReminder(reminder: TaskReminder, time: number | null): void {
  reminder.dueDate = time;
  reminder.repeatingMethod = TaskRepeatingMethod.TASK_REPEAT_OFF;
  reminder.alert = TaskAlertRecord.create({ ...WITHOUT_REPEAT, ...(time === null ? ALARM_OFF : ALARM_ON) });
}

export function removeReminder(reminder: TaskReminder, dueDate: number | null): void {
  reminder.dueDate = dueDate;
  reminder.repeatingMethod = TaskRepeatingMethod.TASK_REPEAT_OFF;
  reminder.alert = null;
}

export function setAlarmOn(reminder: TaskReminder): void {
  if (reminder.alert) reminder.alert = TaskAlertRecord.create({ ...reminder.alert, ...ALARM_ON });
}

export function setAlarmOff(reminder: TaskReminder): void {
  if (reminder.alert) reminder.alert = TaskAlertRecord.create({ ...reminder.alert, ...ALARM_OFF });
}

/** The earliest time that pickers offer. */
export function getMinimumCustomTimestamp(now: number): number {
  return addMinutes(startOfMinute(now), 5).getTime();
}
