/*
 * Compares two alert records strictly, field by field. Null equals only null, and a difference in
 * a field that isn't listed goes unnoticed.
 */
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';

const COMPARED_FIELDS = [
  'repeatDays',
  'repeatEndsAfterOccurrences',
  'repeatEndsOn',
  'repeatEndType',
  'repeatInterval',
  'repeatMonthType',
  'repeatNextOccurrence',
  'repeatStartsOn',
  'type',
] as const satisfies readonly (keyof TaskAlertRecord)[];

export function areTaskAlertRecordsEqual(a: TaskAlertRecord | null, b: TaskAlertRecord | null): boolean {
  if (a === null || b === null) return a === b;
  return COMPARED_FIELDS.every((name) => a[name] === b[name]);
}
