import { addMinutes, startOfMinute } from 'date-fns';
import { TaskAlertType } from '../../../model/enums/TaskAlertType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import type { TaskReminder } from './TaskReminder';

/** An alert fires at the due time only if it has exactly these values. */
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

/** A `time` of null creates a "Someday" reminder, which has no due date and no alarm. */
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

/** Returns the time that the reminder pickers propose, and use instead of one that has passed. */
export function getMinimumCustomTimestamp(now: number): number {
  return addMinutes(startOfMinute(now), 5).getTime();
}

/** Returns the time for which a reminder is set when the user confirms the picked one. */
export function correctPickedTime(time: number, now: number): number {
  return time > now ? time : getMinimumCustomTimestamp(now);
}
