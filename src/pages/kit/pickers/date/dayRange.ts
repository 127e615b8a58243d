import { isSameDay, startOfDay } from 'date-fns';
import { nonNullableGuard } from '../../../../base/nonNullableGuard';

/** The start and end of a range. Each is null until it has been picked. */
export type RangeTimestamps = readonly [start: number | null, end: number | null];

export interface DayRangeFlags {
  isInRange: boolean;
  isRangeEdgeStart: boolean;
  isRangeEdgeEnd: boolean;
  isPotentialEdgeEnd: boolean;
}

/** Returns the range after a click on a day: the day completes an unfinished range or starts a new one. */
export function addToRange([start, end]: RangeTimestamps, day: number): RangeTimestamps {
  return start !== null && end === null ? [start, day] : [day, null];
}

/** Describes a day's position in the range. Until the end is picked, the hovered day is used as the end. */
export function getDayRangeFlags(
  [start, end]: RangeTimestamps,
  hoveredDay: number | null,
  day: number,
): DayRangeFlags {
  const isEndOpen = start !== null && end === null;
  const ends = [start, isEndOpen ? hoveredDay : end].filter(nonNullableGuard).sort((a, b) => a - b);
  const [first, last] = ends;
  const dayStart = startOfDay(day).getTime();
  return {
    isInRange:
      first !== undefined &&
      last !== undefined &&
      dayStart >= startOfDay(first).getTime() &&
      dayStart <= startOfDay(last).getTime(),
    isRangeEdgeStart: first !== undefined && isSameDay(day, first),
    isRangeEdgeEnd: last !== undefined && isSameDay(day, last),
    isPotentialEdgeEnd: isEndOpen && hoveredDay !== null && isSameDay(day, hoveredDay),
  };
}
