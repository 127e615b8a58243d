import { TaskAlertRepeatEndType } from '../../../model/enums/TaskAlertRepeatEndType';
import type { TaskRepeatingMethod } from '../../../model/enums/TaskRepeatingMethod';
import type { TaskAlertRecord } from '../../../model/records/TaskAlertRecord';
import { isRepeatingMethod } from '../tasks/taskPredicates';
import { addRepeatUnits, getNextOccurrence, type RepeatRule } from './repeatOccurrences';

type AlertFields = Pick<
  TaskAlertRecord,
  'repeatEndsAfterOccurrences' | 'repeatEndsOn' | 'repeatInterval' | 'repeatMonthType' | 'repeatStartsOn'
>;

interface Series extends AlertFields {
  readonly dueDate: number | null;
  readonly repeatingMethod: TaskRepeatingMethod | null;
  readonly repeatEndType: TaskAlertRepeatEndType | null;
  readonly now: number;
}

/** Returns an integer of at least 1, with no upper limit because other clients may allow longer intervals. */
export function getValidTaskAlertRepeatInterval(interval: number | null | undefined): number {
  return Math.max(1, Math.trunc(interval || 1));
}

/**
 * Returns the time at which a series ends, or null if it never does. A series of N occurrences ends N full
 * intervals after the first one. An end date that the start has passed is replaced, or the task would never repeat.
 */
export function calculateTaskAlertRepeatEndsOn(series: Series): number | null {
  const { repeatEndType, repeatEndsAfterOccurrences, repeatEndsOn, dueDate } = series;
  switch (repeatEndType) {
    case TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES:
      return getEndAfter(getValidTaskAlertRepeatInterval(repeatEndsAfterOccurrences), series);
    case TaskAlertRepeatEndType.REPEAT_END_ON_DATE:
      return repeatEndsOn !== null && repeatEndsOn >= (dueDate ?? 0) ? repeatEndsOn : getEndAfter(1, series);
    default:
      return null;
  }
}

function getEndAfter(occurrences: number, series: Series): number | null {
  const { repeatingMethod, repeatMonthType, repeatInterval } = series;
  if (repeatingMethod === null || !isRepeatingMethod(repeatingMethod)) return null;
  const interval = getValidTaskAlertRepeatInterval(repeatInterval);
  const rule = { repeatingMethod, repeatMonthType, interval };
  return addRepeatUnits(getFirstCounted(series, rule), occurrences * interval, rule);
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
