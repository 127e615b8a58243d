import type { TZDate } from '@date-fns/tz';
import { addHours, endOfDay, formatISO, isSameDay, startOfHour, startOfMinute } from 'date-fns';
import type { Day } from './days';

type Moment = { value: string; grain: Day['grain'] };

/** A detected date in the response format. Indexes are in UTF-16 code units, and `end` is exclusive. */
export type DateItem = { start: number; end: number; body: string } & (
  | (Moment & { type: 'value'; values: [Moment & { type: 'value' }]; valueOn24HourClock?: string })
  | { type: 'interval'; from: Moment; values: [{ type: 'interval'; from: Moment }] }
);

interface FoundDate {
  readonly start: number;
  readonly end: number;
  readonly date: TZDate;
  readonly grain: Day['grain'];
  /** What the text means on a 24-hour clock, if that can be another time, as with "6:05". */
  readonly dateOn24HourClock?: TZDate | null | undefined;
  /** Whether `date` is the start of a time range. */
  readonly isInterval: boolean;
  /** False for words such as "today" and "tonight", which leave the hour open. */
  readonly hasExactTime: boolean;
}

/** Returns a full hour that is at least an hour away, or the day's last minute if there is none. */
function getLaterToday(now: TZDate): TZDate {
  const hour = startOfHour<TZDate>(addHours(now, 2));
  return isSameDay(hour, now) ? hour : startOfMinute<TZDate>(endOfDay(now));
}

export function createDateItem(text: string, found: FoundDate, now: TZDate): DateItem {
  const { start, end, date, dateOn24HourClock, grain, isInterval, hasExactTime } = found;
  // Clients ignore times in the past, so "today" must not mean the midnight that began the day.
  const isEarlierToday = !hasExactTime && date <= now && isSameDay(date, now);
  const moment = { value: formatISO(isEarlierToday ? getLaterToday(now) : date), grain };
  const range = { start, end, body: text.slice(start, end) };
  if (isInterval)
    return { ...range, type: 'interval', from: moment, values: [{ type: 'interval', from: moment }] };
  const item: DateItem = { ...range, type: 'value', ...moment, values: [{ type: 'value', ...moment }] };
  // After that time has passed, "today 6:05" can only be in the evening.
  return dateOn24HourClock && dateOn24HourClock > now
    ? { ...item, valueOn24HourClock: formatISO(dateOn24HourClock) }
    : item;
}
