import { isSameDay } from 'date-fns';

interface EventTimes {
  /** In epoch milliseconds. */
  readonly startDateTime: number;
  readonly endDateTime: number;
}

export function isMultiDay({ startDateTime, endDateTime }: EventTimes): boolean {
  return !isSameDay(startDateTime, endDateTime);
}

/** What the clock shows at a time, as a number that can be subtracted across a clock change. */
function toWallClock(time: number): number {
  return time - new Date(time).getTimezoneOffset() * 60_000;
}

function fromWallClock(wallClock: number): number {
  const date = new Date(wallClock);
  return new Date(
    date.getUTCFullYear(),
    date.getUTCMonth(),
    date.getUTCDate(),
    date.getUTCHours(),
    date.getUTCMinutes(),
    date.getUTCSeconds(),
    date.getUTCMilliseconds(),
  ).getTime();
}

/** An event within one day moves as a whole. An event over several days keeps its end if it can. */
export function setEventStart<T extends EventTimes>(value: T, startDateTime: number): T {
  if (isMultiDay(value)) {
    return { ...value, startDateTime, endDateTime: Math.max(value.endDateTime, startDateTime) };
  }
  const length = toWallClock(value.endDateTime) - toWallClock(value.startDateTime);
  const endDateTime = fromWallClock(toWallClock(startDateTime) + length);
  // In the hour that the clock repeats, the end could come out an hour early.
  return { ...value, startDateTime, endDateTime: Math.max(endDateTime, startDateTime) };
}

/** An end before the start pulls the start along. */
export function setEventEnd<T extends EventTimes>(value: T, endDateTime: number): T {
  return { ...value, startDateTime: Math.min(value.startDateTime, endDateTime), endDateTime };
}
