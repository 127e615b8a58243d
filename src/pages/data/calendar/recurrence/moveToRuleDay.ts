import { TZDate } from '@date-fns/tz';
import { addDays, isLastDayOfMonth } from 'date-fns';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { getNthWeekdayOfMonth, isLastWeekdayOfMonth } from './weeksOfMonth';

/** A rule for the 31st has a day within two months. */
const MAX_DAYS = 62;

/** Whether a daily, weekly or monthly rule has this day, apart from its interval. */
export function isRuleDay(recurrence: CalendarEventRecurrence, date: Date): boolean {
  const weekday = WeekdayShort[date.getDay()];
  if (recurrence.type === 'weekly') return recurrence.daysOfWeek.some((day) => day === weekday);
  if (recurrence.type !== 'monthly') return true;
  const { repeatBy } = recurrence;
  if (repeatBy.type === 'dayOfMonth')
    return repeatBy.dayOfMonth < 0 ? isLastDayOfMonth(date) : date.getDate() === repeatBy.dayOfMonth;
  const isInWeek =
    repeatBy.dayOfWeekIndex < 0
      ? isLastWeekdayOfMonth(date)
      : getNthWeekdayOfMonth(date) === repeatBy.dayOfWeekIndex;
  return repeatBy.dayOfWeek === weekday && isInWeek;
}

/**
 * Returns the start of a series, moved to the first day on which its rule repeats. From another day, some calendar
 * programs would show an additional event on that day.
 */
export function moveToRuleDay(
  start: number,
  recurrence: CalendarEventRecurrence | null | undefined,
  timeZone: string,
): number {
  if (!recurrence) return start;
  const first = new TZDate(start, timeZone);
  for (let days = 0; days <= MAX_DAYS; days++) {
    const day = addDays(first, days);
    if (isRuleDay(recurrence, day)) return day.getTime();
  }
  return start;
}
