import { TaskAlertRepeatEndType } from '../enums/TaskAlertRepeatEndType';
import type { TaskRecord } from '../records/TaskRecord';
import { getNextOccurrence } from './repeatOccurrences';

type Series = Pick<TaskRecord, 'dueDate' | 'alert' | 'repeatingMethod'>;

const NO_DAYS = '0000000';

/** Returns an integer of at least 1, with no upper limit because other clients may allow longer intervals. */
export function getValidTaskAlertRepeatInterval(interval: number | null | undefined): number {
  return Math.max(1, Math.trunc(interval || 1));
}

/** Returns the first occurrence after both the due date and `now`, or null if the series ends before it. */
export function findNextOccurrence(reminder: Series, now: number): number | null {
  const next = findNextOccurrenceWithoutEnd(reminder, now);
  if (next === null || !reminder.alert) return null;
  const { repeatEndType, repeatEndsOn } = reminder.alert;
  if (repeatEndsOn === null || next < repeatEndsOn) return next;
  // For a series limited by count, `repeatEndsOn` is exclusive: it is where one more occurrence would be.
  const isLast = next === repeatEndsOn && repeatEndType !== TaskAlertRepeatEndType.REPEAT_END_OCCURRENCES;
  return isLast ? next : null;
}

export function findNextOccurrenceWithoutEnd(
  { dueDate, repeatingMethod, alert }: Series,
  now: number,
): number | null {
  if (!alert || !dueDate) return null;
  const { repeatStartsOn, repeatMonthType, repeatDays, repeatInterval } = alert;
  return getNextOccurrence(
    {
      startsOn: repeatStartsOn || dueDate,
      repeatingMethod,
      repeatMonthType,
      repeatDays: repeatDays ?? NO_DAYS,
      interval: getValidTaskAlertRepeatInterval(repeatInterval),
    },
    Math.max(now, dueDate),
  );
}
