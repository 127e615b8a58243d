import { startOfDay } from 'date-fns';
import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { getValidTaskAlertRepeatInterval } from '../../../model/tasks/findNextOccurrence';
import { addRepeatUnits, getNextOccurrence, type RepeatRule } from '../../../model/tasks/repeatOccurrences';
import { isRepeatingMethod } from '../tasks/taskPredicates';

type AlertFields = Pick<
  TaskAlertRecord,
  | 'repeatDays'
  | 'repeatEndsAfterOccurrences'
  | 'repeatEndsOn'
  | 'repeatInterval'
  | 'repeatMonthType'
  | 'repeatStartsOn'
>;

interface Series extends AlertFields {
  readonly dueDate: number | null;
  readonly repeatingMethod: TaskRepeatingMethod | null;
  readonly repeatEndType: TaskAlertRepeatEndType | null;
  readonly now: number;
}

/**
 * Returns the time at which a series ends, or null if it never does. A series of N occurrences ends when it would have
 * one more. An end date that the start has passed is replaced, or the task would never repeat.
 */
export function calculateTaskAlertRepeatEndsOn(series: Series): number | null {
  const { repeatEndType, repeatEndsAfterOccurrences, repeatEndsOn, dueDate } = series;
  switch (repeatEndType) {
    case TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES:
      return getEndAfter(getValidTaskAlertRepeatInterval(repeatEndsAfterOccurrences), series);
    case TaskAlertRepeatEndType.REPEAT_END_ON_DATE:
      // The end may be the midnight at which its day begins.
      return repeatEndsOn !== null && repeatEndsOn >= startOfDay(dueDate ?? 0).getTime()
        ? repeatEndsOn
        : getEndAfter(1, { ...series, repeatDays: null });
    default:
      return null;
  }
}

function getEndAfter(occurrences: number, series: Series): number | null {
  const { repeatingMethod, repeatMonthType, repeatInterval } = series;
  if (repeatingMethod === null || !isRepeatingMethod(repeatingMethod)) return null;
  const interval = getValidTaskAlertRepeatInterval(repeatInterval);
  const isWeekly = repeatingMethod === TaskRepeatingMethod.TASK_REPEAT_WEEK;
  const repeatDays = isWeekly && series.repeatDays?.includes('1') ? series.repeatDays : null;
  const rule = { repeatingMethod, repeatMonthType, interval, repeatDays };
  const first = getFirstCounted(series, rule);
  const perInterval = repeatDays?.replaceAll('0', '').length ?? 1;
  const intervals = Math.floor((occurrences - 1) / perInterval);
  let end = addRepeatUnits(first, intervals * interval, rule);
  // The last ones are counted singly, because the first may be on a day that isn't chosen.
  for (let rest = occurrences - intervals * perInterval; rest > 0; rest--) {
    end = getNextOccurrence({ ...rule, startsOn: first }, end) ?? end;
  }
  return end;
}

/**
 * Returns the occurrence to count from. For an overdue task that is the next occurrence, so that a newly
 * computed end is never in the past.
 */
function getFirstCounted(
  { dueDate, repeatStartsOn, now }: Series,
  rule: Omit<RepeatRule, 'startsOn'>,
): number {
  const startsOn = Math.max(dueDate ?? 0, repeatStartsOn ?? 0) || now;
  return startsOn < now ? (getNextOccurrence({ ...rule, startsOn }, now) ?? startsOn) : startsOn;
}
