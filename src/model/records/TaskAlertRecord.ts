import { TaskAlertRepeatEndType } from '../enums/TaskAlertRepeatEndType';
import { TaskAlertRepeatMonthType } from '../enums/TaskAlertRepeatMonthType';
import { TaskAlertType } from '../enums/TaskAlertType';
import { defineRecord } from './defineRecord';
import { field } from './field';

/** The reminder and the repeat rule of a task. Times are epoch milliseconds. */
export class TaskAlertRecord extends defineRecord('TaskAlertRecord', {
  customTime: field(0),
  /** The offset from the due time. It is -1 when the type is NONE. */
  offset: field(0),
  /** One digit per weekday, starting with Sunday. "1" means that the task repeats on that day. */
  repeatDays: field<string | null>('0000000'),
  repeatEndsAfterOccurrences: field<number | null>(-1),
  repeatEndsOn: field<number | null>(null),
  repeatEndType: field(TaskAlertRepeatEndType.REPEAT_END_NEVER),
  /** The interval, in the unit given by the task's `repeatingMethod`. */
  repeatInterval: field<number | null>(1),
  repeatMonthType: field<TaskAlertRepeatMonthType | null>(TaskAlertRepeatMonthType.ON_DATE),
  repeatNextOccurrence: field<number | null>(null),
  repeatStartsOn: field<number | null>(null),
  type: field(TaskAlertType.NONE),
}) {}

export function isTaskAlertRecord(value: unknown): value is TaskAlertRecord {
  return value instanceof TaskAlertRecord;
}
