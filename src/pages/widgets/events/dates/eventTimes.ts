import { addDays, addMinutes, isSameDay, set, startOfDay } from 'date-fns';

interface EventTimes {
  /** In epoch milliseconds. */
  readonly startDateTime: number;
  readonly endDateTime: number;
}

export interface AllDayTimes extends EventTimes {
  /** The event then lasts until the end of the day of `endDateTime`. */
  readonly isAllDay: boolean;
}

const HALF_HOUR = 30 * 60_000;
const DAY = 24 * 60 * 60_000;
const MORNING = { hours: 9, minutes: 0, seconds: 0, milliseconds: 0 };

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

/**
 * Returns the end of an event that moves to another start. The event lasts as long as before on the clock, so that
 * one from 22:00 to 6:00 also ends at 6:00 in a night in which the clocks change.
 */
export function getMovedEnd({ startDateTime, endDateTime }: EventTimes, newStart: number): number {
  const length = toWallClock(endDateTime) - toWallClock(startDateTime);
  const end = fromWallClock(toWallClock(newStart) + length);
  // In the hour that the clock repeats, the end could come out before the start.
  return end > newStart ? end : newStart + endDateTime - startDateTime;
}

/** Gives an all-day event a time. It lasts half an hour, or until half an hour later on its last day. */
export function getTimedEnd({ startDateTime, endDateTime }: EventTimes, newStart: number): number {
  return getMovedEnd({ startDateTime, endDateTime: endDateTime + HALF_HOUR }, newStart);
}

/** Returns the half hour that begins next. */
export function getNextHalfHour(now: number): number {
  return set(now, {
    minutes: new Date(now).getMinutes() < 30 ? 30 : 60,
    seconds: 0,
    milliseconds: 0,
  }).getTime();
}

/** Returns when something begins on a day if no time was chosen: in the morning, or today soon after that has passed. */
function getUsualStart(day: number, now: number): number {
  const morning = set(day, MORNING).getTime();
  if (!isSameDay(day, now) || morning >= now) return morning;
  const next = getNextHalfHour(now);
  return isSameDay(next, day) ? next : addMinutes(next, -30).getTime();
}

const isMidnight = (time: number) => startOfDay(time).getTime() === time;

/**
 * Switches "All day" on or off. An event that had a time keeps it, in case the user switches back. Otherwise it gets
 * one when it no longer lasts all day.
 */
export function setEventAllDay<T extends AllDayTimes>(value: T, isAllDay: boolean, now: number): T {
  const { startDateTime: start, endDateTime: end } = value;
  // An event until midnight doesn't take place on the day that begins then. It ends a millisecond earlier meanwhile.
  if (isAllDay) return { ...value, isAllDay, endDateTime: isMidnight(end) && end > start ? end - 1 : end };
  if (!isMidnight(start) || !isMidnight(end))
    return { ...value, isAllDay, endDateTime: isMidnight(end + 1) ? end + 1 : end };
  const startDateTime = getUsualStart(value.startDateTime, now);
  return { ...value, isAllDay, startDateTime, endDateTime: getTimedEnd(value, startDateTime) };
}

/** Returns an all-day event without the times that `setEventAllDay` has kept. */
export function withoutHiddenTimes<T extends AllDayTimes>(value: T): T {
  if (!value.isAllDay) return value;
  return {
    ...value,
    startDateTime: startOfDay(value.startDateTime).getTime(),
    endDateTime: startOfDay(value.endDateTime).getTime(),
  };
}

/**
 * An event over several days keeps its end if that is still later. Any other event moves as a whole, also one that only
 * lasts over midnight.
 */
export function setEventStart<T extends AllDayTimes>(value: T, startDateTime: number): T {
  const { startDateTime: start, endDateTime: end, isAllDay } = value;
  const isLong = isAllDay ? isMultiDay(value) : end - start >= DAY;
  const isEndLater = end > startDateTime || (isAllDay && isSameDay(end, startDateTime));
  const endDateTime = isLong && isEndLater ? end : getMovedEnd(value, startDateTime);
  return { ...value, startDateTime, endDateTime };
}

/** An end before the start pulls the start along, so that the event lasts as long as before. */
export function setEventEnd<T extends AllDayTimes>(value: T, endDateTime: number): T {
  const { startDateTime: start, endDateTime: end, isAllDay } = value;
  if (isAllDay || endDateTime > start)
    return { ...value, startDateTime: Math.min(start, endDateTime), endDateTime };
  const length = toWallClock(end) - toWallClock(start) || HALF_HOUR;
  return { ...value, startDateTime: fromWallClock(toWallClock(endDateTime) - length), endDateTime };
}

/**
 * Sets the hour at which an event ends. The day of `time` doesn't count if the event is short: one from 21:00 can end at
 * midnight, which begins the next day, and then again at 23:00.
 */
export function setEventEndTime<T extends AllDayTimes>(value: T, time: number): T {
  const { startDateTime: start, endDateTime: end } = value;
  const hasTwoDays = isMultiDay(value);
  if (hasTwoDays && end - start >= DAY / 2) return setEventEnd(value, time);
  const date = new Date(time);
  const onFirstDay = set(start, {
    hours: date.getHours(),
    minutes: date.getMinutes(),
    seconds: 0,
    milliseconds: 0,
  }).getTime();
  const onNextDay = addDays(onFirstDay, 1).getTime();
  // From 10:00, "8:00" is rather two hours earlier than on the next day.
  const canEndNextDay = hasTwoDays || isMidnight(onFirstDay) || onNextDay - start < DAY / 2;
  return setEventEnd(value, onFirstDay <= start && canEndNextDay ? onNextDay : onFirstDay);
}
