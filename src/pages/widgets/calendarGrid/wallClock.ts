import { DRAG_DISTANCE } from '../../kit/drag/trackDrag';
import { myCalendarConfig } from './dayLayout';

/** The grid places and moves items in steps of this many minutes. */
export const QUARTER_HOUR = 15;
/** In pixels. */
export const QUARTER_HEIGHT = myCalendarConfig.cellHeight / 4;
export const MINUTES_PER_DAY = 24 * 60;

/**
 * Returns the time at which the clocks show that many minutes after midnight. Adding the minutes to midnight
 * instead would be an hour off on days when the clocks change. 1440 is the next midnight.
 */
export function atMinuteOfDay(day: number, minutes: number): number {
  const date = new Date(day);
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), 0, minutes).getTime();
}

export function getMinuteOfDay(time: number): number {
  const date = new Date(time);
  return date.getHours() * 60 + date.getMinutes();
}

/** Moves a time by quarter hours, as a clock on the wall shows them. */
export function moveByQuarters(time: number, quarters: number): number {
  const moved = atMinuteOfDay(time, getMinuteOfDay(time) + quarters * QUARTER_HOUR);
  // Next to an hour that the clocks skip or repeat, that can lead in the wrong direction.
  return Math.sign(moved - time) === Math.sign(quarters) ? moved : time + quarters * QUARTER_HOUR * 60_000;
}

/** Returns the distance of a time from the top of its day column, in pixels. */
export function getTimeOffset(time: number): number {
  return (getMinuteOfDay(time) / 60) * myCalendarConfig.cellHeight;
}

/**
 * Returns by how many quarter hours the user has moved something up or down. A hand that drags sideways slips up or
 * down as far as one that clicks.
 */
export function getMovedQuarters(distance: number): number {
  return Math.abs(distance) <= DRAG_DISTANCE ? 0 : Math.round(distance / QUARTER_HEIGHT);
}

/** Returns the nearest quarter hour to a distance from the top of a day column, in minutes after midnight. */
export function getQuarterAt(offset: number): number {
  return Math.round(offset / QUARTER_HEIGHT) * QUARTER_HOUR;
}
