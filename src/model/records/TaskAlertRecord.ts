import { TaskAlertRepeatEndType } from '../enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../enums/TaskAlertRepeatMonthType';
import { TaskAlertType } from '../enums/TaskAlertType';
import { defineRecord } from './defineRecord';
import { field } from './field';

/** The reminder and the repeat rule of a task. Times are epoch milliseconds. */
export class TaskAlertRecord extends defineRecord('TaskAlertRecord', {
  customTime: field(0),
  /** From the due time; -1 together with the type NONE. */
  offset: field(0),
  /** One digit a weekday, Sunday first; "1" repeats on it. */
  repeatDays: field<string | null>('0000000'),
  repeatEndsAfterOccurrences: field<number | null>(-1),
  repeatEndsOn: field<number | null>(null),
  repeatEndType: field(TaskAlertRepeatEndType.REPEAT_END_NEVER),
  /** Counts units of the task's `repeatingMethod`. */
  repeatInterval: field<number | null>(1),
  repeatMonthType: field<TaskAlertRepeatMonthType | null>(TaskAlertRepeatMonthType.ON_DATE),
  repeatNextOccurrence: field<number | null>(null),
  repeatStartsOn: field<number | null>(null),
  type: field(TaskAlertType.NONE),
}) {}

export function isTaskAlertRecord(value: unknown): value is TaskAlertRecord {
  return value instanceof TaskAlertRecord;
}
