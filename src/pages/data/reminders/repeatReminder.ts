import { addHours, getISODay, startOfHour } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import {
  calculateTaskAlertRepeatEndsOn,
  getValidTaskAlertRepeatInterval,
} from './calculateTaskAlertRepeatEndsOn';
import { ALARM_ON } from './oneTimeReminder';
import { createRepeatDays } from './repeatDays';
import { getNextOccurrence } from './repeatOccurrences';
import { isRepeatReminder, type TaskReminder } from './TaskReminder';

type AlertField = Exclude<keyof TaskAlertRecord, 'get' | 'set'>;
type AlertFields = Partial<Pick<TaskAlertRecord, AlertField>>;

const NO_DAYS = '0000000';

/** Changes one field of the rule, and with it when the series ends and goes on. */
function setAlertField<Name extends AlertField>(name: Name) {
  return (reminder: TaskReminder, value: TaskAlertRecord[Name], now: number): void =>
    changeRule(reminder, { [name]: value }, now);
}

function changeRule(reminder: TaskReminder, fields: AlertFields, now: number): void {
  if (!reminder.alert) return;
  const { dueDate, repeatingMethod } = reminder;
  changeAlert(reminder, fields);
  const repeatEndsOn = calculateTaskAlertRepeatEndsOn({ ...reminder.alert, dueDate, repeatingMethod, now });
  changeAlert(reminder, { repeatEndsOn });
  changeAlert(reminder, { repeatNextOccurrence: findNextOccurrence(reminder, now) });
}

/** Puts another alert in place of the old one, which the stored task may still hold. */
function changeAlert(reminder: TaskReminder, fields: AlertFields): void {
  for (const [name, value] of Object.entries(fields)) {
    reminder.alert = reminder.alert?.set(name as AlertField, value) ?? null;
  }
}

/** The first occurrence that neither is due nor has passed. */
function findNextOccurrence({ dueDate, repeatingMethod, alert }: TaskReminder, now: number): number | null {
  if (!alert || !dueDate) return null;
  const { repeatStartsOn, repeatMonthType, repeatDays, repeatInterval, repeatEndType, repeatEndsOn } = alert;
  const next = getNextOccurrence(
    {
      startsOn: repeatStartsOn || dueDate,
      repeatingMethod,
      repeatMonthType,
      repeatDays: repeatDays ?? NO_DAYS,
      interval: getValidTaskAlertRepeatInterval(repeatInterval),
    },
    Math.max(now, dueDate),
  );
  if (next === null || repeatEndsOn === null || next < repeatEndsOn) return next;
  // A counted series ends where one more occurrence would begin.
  const isLast = next === repeatEndsOn && repeatEndType !== TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES;
  return isLast ? next : null;
}

/** When the task is due again after this time, or null when the series is over. */
export function getAlertNextRepeatNextOccurrence(reminder: TaskReminder, now: number): number | null {
  if (!isRepeatReminder(reminder, now)) return null;
  const known = reminder.alert?.repeatNextOccurrence ?? 0;
  return known > Math.max(now, reminder.dueDate ?? 0) ? known : findNextOccurrence(reminder, now);
}

function getDefaultStart({ dueDate }: TaskReminder, now: number): number {
  if (!dueDate) return startOfHour(addHours(now, 1)).getTime();
  if (dueDate > now) return dueDate;
  const repeatingMethod = TaskRepeatingMethod.TASK_REPEAT_DAY;
  const sameTimeNextDay = { startsOn: dueDate, repeatingMethod, repeatMonthType: null, interval: 1 };
  return getNextOccurrence(sameTimeNextDay, now) ?? now;
}

/** Starts a new series, at the due date where that lies ahead. */
function initializeRepeatReminder(repeatingMethod: TaskRepeatingMethod) {
  return (reminder: TaskReminder, now: number, startsOn = getDefaultStart(reminder, now)): void => {
    const repeatDays = createRepeatDays([getISODay(startsOn) as IsoWeekday]);
    reminder.dueDate = startsOn;
    reminder.repeatingMethod = repeatingMethod;
    reminder.alert = TaskAlertRecord.create({ ...ALARM_ON, repeatDays, repeatStartsOn: startsOn });
    changeAlert(reminder, { repeatNextOccurrence: findNextOccurrence(reminder, now) });
  };
}

export const initializeRepeatReminderDaily = initializeRepeatReminder(TaskRepeatingMethod.TASK_REPEAT_DAY);
export const initializeRepeatReminderWeekly = initializeRepeatReminder(TaskRepeatingMethod.TASK_REPEAT_WEEK);
export const initializeRepeatReminderMonthly = initializeRepeatReminder(
  TaskRepeatingMethod.TASK_REPEAT_MONTH,
);
export const initializeRepeatReminderYearly = initializeRepeatReminder(TaskRepeatingMethod.TASK_REPEAT_YEAR);

export const setAlertRepeatDays = setAlertField('repeatDays');
export const setAlertRepeatMonthType = setAlertField('repeatMonthType');
export const setAlertRepeatInterval = setAlertField('repeatInterval');

/** The task is due at the start: that is the first occurrence. */
export function setAlertRepeatStartsOn(reminder: TaskReminder, repeatStartsOn: number, now: number): void {
  if (!reminder.alert) return;
  reminder.dueDate = repeatStartsOn;
  changeRule(reminder, { repeatStartsOn }, now);
}

export interface RepeatEnd {
  readonly repeatEndType: TaskAlertRepeatEndType;
  readonly repeatEndsAfterOccurrences: number | null;
  readonly repeatEndsOn: number | null;
}

/** Without a date a series that is to end on one keeps its end, or ends after the next occurrence. */
export function setAlertRepeatEndsOn(
  reminder: TaskReminder,
  now: number,
  { repeatEndType, repeatEndsAfterOccurrences, repeatEndsOn }: RepeatEnd,
): void {
  const isCounted = repeatEndType === TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES;
  const keptEnd = reminder.alert?.repeatEndsOn ?? null;
  changeRule(
    reminder,
    {
      repeatEndType,
      repeatEndsOn: repeatEndsOn ?? keptEnd,
      ...(isCounted && { repeatEndsAfterOccurrences }),
    },
    now,
  );
}

export function getTaskRepeatingMethod({ repeatingMethod }: TaskReminder): TaskRepeatingMethod {
  return repeatingMethod ?? TaskRepeatingMethod.TASK_REPEAT_OFF;
}

export function getAlertRepeatDays({ alert }: TaskReminder): string {
  return alert?.repeatDays ?? NO_DAYS;
}

export function getAlertRepeatInterval({ alert }: TaskReminder): number {
  return getValidTaskAlertRepeatInterval(alert?.repeatInterval);
}

export function getAlertRepeatMonthType({ alert }: TaskReminder): TaskAlertRepeatMonthType {
  return alert?.repeatMonthType ?? TaskAlertRepeatMonthType.ON_DATE;
}

export function getAlertRepeatEndType({ alert }: TaskReminder): TaskAlertRepeatEndType {
  return alert?.repeatEndType ?? TaskAlertRepeatEndType.REPEAT_END_NEVER;
}

export function getAlertRepeatEndsAfterOccurrences({ alert }: TaskReminder): number {
  return getValidTaskAlertRepeatInterval(alert?.repeatEndsAfterOccurrences);
}
