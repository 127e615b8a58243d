import { TZDate } from '@date-fns/tz';
import { addDays, lightFormat } from 'date-fns';
import { memoize } from 'es-toolkit';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';
import { formatDay, parseLocalDay } from './localDay';

const HAS_OFFSET = /T.*(?:Z|[+-]\d\d:?\d\d)$/i;

/** Memoized, because checking a name is slow and every event has two. */
export const isTimeZone = memoize((name: string): boolean => {
  try {
    new Intl.DateTimeFormat('en', { timeZone: name });
    return true;
  } catch {
    return false;
  }
});

/** Whether the text names an instant by itself, instead of a time on the clock of some time zone. */
export function hasOffset(text: string): boolean {
  return HAS_OFFSET.test(text);
}

/** Returns the instant in epoch milliseconds at which the clocks of the zone show the time, or NaN. */
export function parseWallClock(text: string, timeZone = getSystemTimeZone()): number {
  if (hasOffset(text)) return Date.parse(text);
  const clock = new Date(`${text.includes('T') ? text.replace(/(\.\d{3})\d+$/, '$1') : `${text}T00:00`}Z`);
  if (Number.isNaN(clock.getTime())) return Number.NaN;
  return new TZDate(
    clock.getUTCFullYear(),
    clock.getUTCMonth(),
    clock.getUTCDate(),
    clock.getUTCHours(),
    clock.getUTCMinutes(),
    clock.getUTCSeconds(),
    clock.getUTCMilliseconds(),
    isTimeZone(timeZone) ? timeZone : getSystemTimeZone(),
  ).getTime();
}

/** Returns what the clocks of the zone show, as in "2024-05-03T09:30:00.000". */
export function formatWallClock(time: number, timeZone = getSystemTimeZone()): string {
  return lightFormat(new TZDate(time, timeZone), "yyyy-MM-dd'T'HH:mm:ss.SSS");
}

/** Returns the day in the zone, or the local day without one, as "yyyy-MM-dd". */
export function formatZonedDay(time: number, timeZone: string | undefined): string {
  return timeZone === undefined ? formatDay(time) : formatWallClock(time, timeZone).slice(0, 10);
}

/** Returns the local midnight of an all-day event's last day, or NaN. Providers name the day after it. */
export function parseLastDay(end: string): number {
  const next = parseLocalDay(end);
  return next ? addDays(next, -1).getTime() : Number.NaN;
}
