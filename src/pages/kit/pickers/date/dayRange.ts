import { isSameDay, startOfDay } from 'date-fns';

/** The ends of a range, either of them still open. */
export type RangeTimestamps = readonly [start: number | null, end: number | null];

export interface DayRangeFlags {
  isInRange: boolean;
  isRangeEdgeStart: boolean;
  isRangeEdgeEnd: boolean;
  isPotentialEdgeEnd: boolean;
}

/** The range after a click on a day: it sets the open end, or begins anew. */
export function addToRange([start, end]: RangeTimestamps, day: number): RangeTimestamps {
  return start !== null && end === null ? [start, day] : [day, null];
}

/** How a day lies in the range. While the end is open, the day under the pointer stands in for it. */
export function getDayRangeFlags(
  [start, end]: RangeTimestamps,
  pointedDay: number | null,
  day: number,
): DayRangeFlags {
  const isEndOpen = start !== null && end === null;
  const ends = [start, isEndOpen ? pointedDay : end].filter((edge) => edge !== null).sort((a, b) => a - b);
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
    isPotentialEdgeEnd: isEndOpen && pointedDay !== null && isSameDay(day, pointedDay),
  };
}
