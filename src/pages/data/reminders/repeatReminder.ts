import { addHours, getISODay, isSameDay, startOfHour } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../../../model/enums/TaskAlertRepeatMonthType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import {
  findNextOccurrence,
  findNextOccurrenceWithoutEnd,
  getValidTaskAlertRepeatInterval,
} from '../../../model/tasks/findNextOccurrence';
import {
  createRepeatDays,
  getDayIndexOfTaskAlertRepeatDaysByIsoWeekday,
} from '../../../model/tasks/repeatDays';
import { getNextOccurrence } from '../../../model/tasks/repeatOccurrences';
import { setHourOf } from '../../../model/utils/localTime';
import { calculateTaskAlertRepeatEndsOn } from './calculateTaskAlertRepeatEndsOn';
import { ALARM_ON } from './oneTimeReminder';
import { isAlarmOn, isRepeatReminder, type TaskReminder } from './TaskReminder';

type AlertField = Exclude<keyof TaskAlertRecord, 'get' | 'set'>;
type AlertFields = Partial<Pick<TaskAlertRecord, AlertField>>;

const NO_DAYS = '0000000';

/** Creates a setter for one field of the rule. The setter also recomputes the end and the next occurrence. */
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

/** Replaces the alert instead of mutating it, because the task in the store may share the same object. */
function changeAlert(reminder: TaskReminder, fields: AlertFields): void {
  for (const [name, value] of Object.entries(fields)) {
    reminder.alert = reminder.alert?.set(name as AlertField, value) ?? null;
  }
}

/** Returns the task's next due date after the current one, or null if the series has ended. */
export function getAlertNextRepeatNextOccurrence(reminder: TaskReminder, now: number): number | null {
  if (!isRepeatReminder(reminder, now)) return null;
  const known = reminder.alert?.repeatNextOccurrence ?? 0;
  return known > Math.max(now, reminder.dueDate ?? 0) ? known : findNextOccurrence(reminder, now);
}

function getDefaultStart(reminder: TaskReminder, repeatingMethod: TaskRepeatingMethod, now: number): number {
  const { dueDate } = reminder;
  if (dueDate && dueDate > now) return dueDate;
  // Without an alarm, nobody has chosen the time. A task written in My Day is due in that moment.
  if (!dueDate || !isAlarmOn(reminder)) return startOfHour(addHours(now, 1)).getTime();
  // On the next day, a series that isn't daily would have another weekday or date than the task.
  if (repeatingMethod !== TaskRepeatingMethod.TASK_REPEAT_DAY) return dueDate;
  const sameTimeNextDay = { startsOn: dueDate, repeatingMethod, repeatMonthType: null, interval: 1 };
  return getNextOccurrence(sameTimeNextDay, now) ?? now;
}

/**
 * Creates a function that starts a new series, by default at the due date. If that has passed, a daily series starts at
 * the same time on the next day.
 */
function initializeRepeatReminder(repeatingMethod: TaskRepeatingMethod) {
  return (
    reminder: TaskReminder,
    now: number,
    startsOn = getDefaultStart(reminder, repeatingMethod, now),
  ): void => {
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

/**
 * Also moves the due date, because the start is the first occurrence. On the day of a later occurrence, only the hour of
 * the series changes, so that it keeps its count and its day of the month.
 */
export function setAlertRepeatStartsOn(reminder: TaskReminder, repeatStartsOn: number, now: number): void {
  const { alert, dueDate } = reminder;
  if (!alert) return;
  const isSameOccurrence = dueDate !== null && isSameDay(dueDate, repeatStartsOn);
  const firstDay = (isSameOccurrence && alert.repeatStartsOn) || repeatStartsOn;
  reminder.dueDate = repeatStartsOn;
  changeRule(reminder, { repeatStartsOn: setHourOf(firstDay, repeatStartsOn) }, now);
}

/**
 * Moves the start to the day that the user has picked. A weekly series that takes place only on the weekday of its start
 * moves to the new one.
 */
export function moveAlertStart(reminder: TaskReminder, start: number, now: number): void {
  const { alert, dueDate, repeatingMethod } = reminder;
  const toRepeatDays = (day: number) => createRepeatDays([getISODay(day) as IsoWeekday]);
  const oldStart = alert?.repeatStartsOn || dueDate;
  const isWeekly = repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_WEEK;
  const followsStart = isWeekly && oldStart && getAlertRepeatDays(reminder) === toRepeatDays(oldStart);
  setAlertRepeatStartsOn(reminder, start, now);
  if (followsStart) setAlertRepeatDays(reminder, toRepeatDays(start), now);
}

/** Restarts a weekly series on its first chosen weekday if the task is due on a day that isn't chosen. */
export function moveToChosenWeekday(reminder: TaskReminder, now: number): void {
  const { dueDate, repeatingMethod } = reminder;
  if (!dueDate || repeatingMethod !== TaskRepeatingMethod.TASK_REPEAT_WEEK) return;
  const repeatDays = getAlertRepeatDays(reminder);
  const dayIndex = getDayIndexOfTaskAlertRepeatDaysByIsoWeekday(getISODay(dueDate) as IsoWeekday);
  if (repeatDays[dayIndex] === '1') return;
  const everyWeek = { startsOn: dueDate, repeatingMethod, repeatMonthType: null, repeatDays, interval: 1 };
  const first = getNextOccurrence(everyWeek, Math.max(now, dueDate));
  if (first !== null) setAlertRepeatStartsOn(reminder, first, now);
}

/**
 * Moves a series whose due date has passed to its next occurrence. The start moves along, so that a series limited by
 * count loses none, unless the series was already under way.
 */
export function moveToUpcomingOccurrence(reminder: TaskReminder, now: number): void {
  const { dueDate, alert } = reminder;
  if (!dueDate || dueDate > now) return;
  const next = findNextOccurrenceWithoutEnd(reminder, now);
  if (next === null) return;
  const isUnderWay = !isSameDay(alert?.repeatStartsOn || dueDate, dueDate);
  // On the day of the due date, a new start only changes the hour of the series.
  if (isUnderWay) reminder.dueDate = next;
  setAlertRepeatStartsOn(reminder, next, now);
}

export interface RepeatEnd {
  readonly repeatEndType: TaskAlertRepeatEndType;
  readonly repeatEndsAfterOccurrences: number | null;
  readonly repeatEndsOn: number | null;
}

/**
 * If the series is to end on a date but none is given, it keeps its current end date or, without one, ends
 * after the next occurrence.
 */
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
