import { clamp } from 'es-toolkit';
import type { DraggableItem } from '../../../widgets/calendarGrid/items/CalendarItemActions';
import {
  getMinuteOfDay,
  getMovedQuarters,
  getQuarterAt,
  MINUTES_PER_DAY,
  QUARTER_HEIGHT,
  QUARTER_HOUR,
} from '../../../widgets/calendarGrid/wallClock';

/** When an item in a day column starts and ends, in minutes from that day's midnight. */
export interface ColumnSpan {
  /** Negative for the part of an event that lies after midnight. */
  readonly start: number;
  /** At most the end of the day. */
  readonly end: number;
}

export function getColumnSpan(item: DraggableItem): ColumnSpan | null {
  if (item.startDateTime === null) return null;
  const start = getMinuteOfDay(item.startDateTime);
  const isContinuation = item.type === 'external' && item.meta?.partId === 1;
  return isContinuation
    ? { start: start - MINUTES_PER_DAY, end: getMinuteOfDay(item.endDateTime) }
    : { start, end: MINUTES_PER_DAY };
}

/**
 * Returns the new start of an item after the pointer has moved down the hours by a distance in pixels. It doesn't
 * depend on where the column is, which may itself have moved.
 */
export function moveSpan({ start, end }: ColumnSpan, distance: number): number {
  // What is dragged sideways keeps its time to the minute.
  if (getMovedQuarters(distance) === 0) return start;
  const minutes = getQuarterAt((start / QUARTER_HOUR) * QUARTER_HEIGHT + distance);
  // A part after midnight can't end before it.
  const earliest = start < 0 ? start - end + QUARTER_HOUR : 0;
  return clamp(minutes, earliest, MINUTES_PER_DAY);
}
