import { TZDate } from '@date-fns/tz';
import { addDays, differenceInCalendarDays } from 'date-fns';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import type { CalendarEventRecurrence } from './CalendarEventRecurrence';
import { moveToRuleDay } from './moveToRuleDay';

interface Times {
  readonly startDateTime: number;
  readonly endDateTime: number;
}

interface Series {
  /** In epoch milliseconds. For an all-day series, the local midnight of its first day. */
  readonly start: number;
  readonly isAllDay: boolean;
  readonly timeZone: string;
}

/**
 * Converts the new times of one occurrence to times for the whole series: its first day, at the occurrence's
 * new time of day. The time of day is read in the series' own zone, because the occurrence and the first day
 * can have different offsets from the user's zone. With a new rule, the first day is one on which it repeats.
 *
 * `occurrenceStart` is the occurrence's start before the change. It matters if the new time is on another day
 * in the series' zone, although it is on the same day for the user.
 */
export function moveToSeriesStart(
  times: Times & { readonly recurrence?: CalendarEventRecurrence | null | undefined },
  series: Series,
  occurrenceStart = times.startDateTime,
): Times {
  const timeZone = series.isAllDay ? getSystemTimeZone() : series.timeZone;
  const first = new TZDate(series.start, timeZone);
  const start = new TZDate(times.startDateTime, timeZone);
  const days = differenceInCalendarDays(start, new TZDate(occurrenceStart, timeZone));
  const firstStart = new TZDate(
    first.getFullYear(),
    first.getMonth(),
    first.getDate() + days,
    start.getHours(),
    start.getMinutes(),
    start.getSeconds(),
    timeZone,
  ).getTime();
  return moveTo(moveToRuleDay(firstStart, times.recurrence, timeZone), times, series.isAllDay);
}

/**
 * Moves an event to another start. It lasts as many hours as before, whatever the clocks show at its end, because
 * that is also how the providers repeat a series over a clock change.
 */
export function moveTo(start: number, { startDateTime, endDateTime }: Times, isAllDay: boolean): Times {
  const endTime = isAllDay
    ? addDays(start, differenceInCalendarDays(endDateTime, startDateTime)).getTime()
    : start + endDateTime - startDateTime;
  return { startDateTime: start, endDateTime: endTime };
}
