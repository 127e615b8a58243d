import { set } from 'date-fns';
import { createContext } from 'react';
import { type DateDetection, hasTime } from './witQuery';

/** Returns a time on the day of the column in which the user types, if it has one. */
export type GetColumnDay = () => number | null | undefined;

export const ColumnDayContext = createContext<GetColumnDay>(() => null);

const DAY = 24 * 60 * 60_000;
/** What can stand beside the numbers of a time of day, in several languages. */
const CLOCK_WORDS = new Set(
  'a alle am as at bis clock de from h heures kl klo la las m midi noon o om ore p pm to um uhr uur von à às'.split(
    ' ',
  ),
);

/** Whether the words name only a time of day, as in "at 15:00". The date service returns when that is next. */
function isClockTime(found: DateDetection, now: number): boolean {
  const words = found.querySlice.toLowerCase().match(/\p{L}+/gu) ?? [];
  const hasDate = /\d[/-]\d|\d\.\d+\./.test(found.querySlice);
  return (
    hasTime(found) && found.timestamp <= now + DAY && !hasDate && words.every((word) => CLOCK_WORDS.has(word))
  );
}

/** In the column of a later day, a time without a day is on that day. */
export function moveToColumnDay<Found extends DateDetection>(
  found: Found,
  columnDay: number | null | undefined,
  now: number,
): Found {
  if (!columnDay || !isClockTime(found, now)) return found;
  const time = new Date(found.timestamp);
  const timestamp = set(columnDay, {
    hours: time.getHours(),
    minutes: time.getMinutes(),
    seconds: 0,
    milliseconds: 0,
  }).getTime();
  return timestamp > now ? { ...found, timestamp } : found;
}
