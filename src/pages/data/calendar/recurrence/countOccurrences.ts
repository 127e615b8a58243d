import { TZDate } from '@date-fns/tz';
import {
  addDays,
  differenceInCalendarDays,
  differenceInCalendarMonths,
  differenceInCalendarWeeks,
  differenceInCalendarYears,
} from 'date-fns';
import { range } from 'es-toolkit';
import { WeekdayShort } from '../../../../model/enums/WeekdayShort';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { isRuleDay } from './moveToRuleDay';

/** Returns how many days, weeks, months or years a day comes after the first one. */
function countPeriods(recurrence: CalendarEventRecurrence, first: Date, day: Date): number {
  switch (recurrence.type) {
    case 'daily':
      return differenceInCalendarDays(day, first);
    case 'weekly': {
      const weekStartsOn = WeekdayShort.indexOf(recurrence.weekStartOn) as 0 | 1 | 2 | 3 | 4 | 5 | 6;
      return differenceInCalendarWeeks(day, first, { weekStartsOn });
    }
    case 'monthly':
      return differenceInCalendarMonths(day, first);
    case 'yearly':
      return differenceInCalendarYears(day, first);
  }
}

/**
 * Returns how many occurrences a series has from its start until the day of `end`. Occurrences that were cancelled
 * count too, as they do for the provider.
 */
export function countOccurrences(
  recurrence: CalendarEventRecurrence,
  start: number,
  end: number,
  timeZone: string,
): number {
  const first = new TZDate(start, timeZone);
  const isAnniversary = (day: Date) =>
    day.getMonth() === first.getMonth() && day.getDate() === first.getDate();
  return range(differenceInCalendarDays(new TZDate(end, timeZone), first)).filter((offset) => {
    const day = addDays(first, offset);
    return (
      isRuleDay(recurrence, day) &&
      (recurrence.type !== 'yearly' || isAnniversary(day)) &&
      countPeriods(recurrence, first, day) % recurrence.repeatEvery === 0
    );
  }).length;
}
