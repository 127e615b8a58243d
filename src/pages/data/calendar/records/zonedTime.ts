import { TZDate } from '@date-fns/tz';
import { addDays, lightFormat } from 'date-fns';
import { memoize } from 'es-toolkit';
import { getSystemTimeZone } from '../../../../i18n/timeZones/getSystemTimeZone';

const DAY = /^(\d{4})-(\d\d)-(\d\d)/;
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

/** Returns the local day, as "yyyy-MM-dd". A calendar calls this for thousands of tasks at once. */
function formatLocalDay(time: number): string {
  const date = new Date(time);
  const pad = (value: number, length: number) => String(value).padStart(length, '0');
  return `${pad(date.getFullYear(), 4)}-${pad(date.getMonth() + 1, 2)}-${pad(date.getDate(), 2)}`;
}

/** Returns the day in the zone, as "yyyy-MM-dd". */
export function formatDay(time: number, timeZone?: string): string {
  return timeZone === undefined ? formatLocalDay(time) : formatWallClock(time, timeZone).slice(0, 10);
}

/** Returns the local midnight at which the day of a date begins, whatever follows the day, or null. */
export function parseLocalDay(text: string): Date | null {
  const [, year, month, date] = DAY.exec(text) ?? [];
  if (!year || !month || !date) return null;
  const day = new Date(Number(year), Number(month) - 1, Number(date));
  return day.getMonth() === Number(month) - 1 ? day : null;
}

/** Returns the local midnight of an all-day event's last day, or NaN. Providers name the day after it. */
export function parseLastDay(end: string): number {
  const next = parseLocalDay(end);
  return next ? addDays(next, -1).getTime() : Number.NaN;
}
