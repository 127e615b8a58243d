/*
 * Sorts a due date into a group by local calendar boundaries. After missing and overdue dates are
 * dealt with, the first boundary that lies after the date decides.
 */
import { addDays, addWeeks, set, startOfDay, startOfMinute } from 'date-fns';
import type { IsoWeekday } from '../../../model/enums/IsoWeekday';
import { getNextWeek } from '../tasks/localDates';

export enum ReminderCategoryEnum {
  NO_REMINDER = 'NO_REMINDER',
  OVERDUE = 'OVERDUE',
  LATER_TODAY = 'LATER_TODAY',
  THIS_EVENING = 'THIS_EVENING',
  TOMORROW = 'TOMORROW',
  THIS_WEEK = 'THIS_WEEK',
  NEXT_WEEK = 'NEXT_WEEK',
  FUTURE = 'FUTURE',
}

/** Classifies a due date relative to `now`. A task that is due in the current minute counts as overdue. */
export function getTaskReminderCategory(
  dueDate: number | null | undefined,
  isoWeekStartDay: IsoWeekday,
  now: number,
): ReminderCategoryEnum {
  // A due date of 0 also counts as none.
  if (!dueDate) return ReminderCategoryEnum.NO_REMINDER;
  if (startOfMinute(dueDate) <= startOfMinute(now)) return ReminderCategoryEnum.OVERDUE;

  const today = startOfDay(now);
  const nextWeek = startOfDay(getNextWeek(today, isoWeekStartDay));
  // The order matters. If the next week begins no later than the day after tomorrow, `THIS_WEEK`
  // is never reached, because `TOMORROW` matches first.
  const ends: [Date, ReminderCategoryEnum][] = [
    [set(today, { hours: 18 }), ReminderCategoryEnum.LATER_TODAY],
    [startOfDay(addDays(today, 1)), ReminderCategoryEnum.THIS_EVENING],
    [startOfDay(addDays(today, 2)), ReminderCategoryEnum.TOMORROW],
    [nextWeek, ReminderCategoryEnum.THIS_WEEK],
    [startOfDay(addWeeks(nextWeek, 1)), ReminderCategoryEnum.NEXT_WEEK],
  ];
  // Boundaries are exclusive: 18:00 sharp is already this evening.
  return ends.find(([end]) => dueDate < end.getTime())?.[1] ?? ReminderCategoryEnum.FUTURE;
}
