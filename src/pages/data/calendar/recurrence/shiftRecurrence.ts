import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import { LAST_WEEKDAY_OF_THE_MONTH } from '../../../../model/records/CardRecurrence';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { getNthWeekdayOfMonth, isLastWeekdayOfMonth } from './weeksOfMonth';

const getWeekday = (date: Date) => WeekdayShort[date.getDay()] as WeekdayShort;

/**
 * Adapts a rule to an occurrence that has moved to another day. A weekly meeting that moves from Wednesday to
 * Friday must repeat on Fridays, or the following occurrences stay on Wednesday.
 */
export function shiftRecurrence(
  recurrence: CalendarEventRecurrence,
  from: Date,
  to: Date,
): CalendarEventRecurrence {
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
