import { addDays, differenceInCalendarDays } from 'date-fns';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { LAST_WEEKDAY_OF_THE_MONTH } from '../../../../model/records/CardRecurrence';
import { formatDay, parseLocalDay } from '../records/localDay';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { getNthWeekdayOfMonth, isLastWeekdayOfMonth } from './weeksOfMonth';

const getWeekday = (date: Date) => WeekdayShort[date.getDay()] as WeekdayShort;

/**
 * Moves the last day of a rule as far as the occurrence that has moved beyond it. Calendar services refuse a series
 * that ends before it starts.
 */
export function shiftPassedEnd(
  recurrence: CalendarEventRecurrence,
  from: Date,
  to: Date,
): CalendarEventRecurrence {
  const lastDay = recurrence.terminationType === 'date' && parseLocalDay(recurrence.terminationDate ?? '');
  // Only the days count, and `to` may be in another time zone.
  const newDay = new Date(to.getFullYear(), to.getMonth(), to.getDate());
  if (!lastDay || newDay <= lastDay) return recurrence;
  const moved = addDays(lastDay, differenceInCalendarDays(to, from));
  return { ...recurrence, terminationDate: formatDay(Math.max(moved.getTime(), newDay.getTime())) };
}

/**
 * Adapts a rule to an occurrence that has moved to another day. A weekly meeting that moves from Wednesday to
 * Friday must repeat on Fridays, or the following occurrences stay on Wednesday.
 */
export function shiftRecurrence(
  rule: CalendarEventRecurrence,
  from: Date,
  to: Date,
): CalendarEventRecurrence {
  const recurrence = shiftPassedEnd(rule, from, to);
  switch (recurrence.type) {
    case 'weekly': {
      const days = recurrence.daysOfWeek.map((day) => (day === getWeekday(from) ? getWeekday(to) : day));
      return { ...recurrence, daysOfWeek: [...new Set(days)] };
    }
    case 'monthly': {
      const { repeatBy } = recurrence;
      if (repeatBy.type === 'dayOfMonth') {
        const dayOfMonth = repeatBy.dayOfMonth === from.getDate() ? to.getDate() : repeatBy.dayOfMonth;
        return { ...recurrence, repeatBy: { ...repeatBy, dayOfMonth } };
      }
      const index = getNthWeekdayOfMonth(to);
      const isLast = index > 4 || (repeatBy.dayOfWeekIndex < 0 && isLastWeekdayOfMonth(to));
      const dayOfWeekIndex = isLast ? LAST_WEEKDAY_OF_THE_MONTH : index;
      return { ...recurrence, repeatBy: { ...repeatBy, dayOfWeek: getWeekday(to), dayOfWeekIndex } };
    }
    default:
      return recurrence;
  }
}
