import { addMinutes, isSameDay, startOfDay } from 'date-fns';

export const STEP_MINUTES = 15;

/** The times of the timestamp's day that can be picked. */
export function getTimeOptions(
  timestamp: number,
  minTimestamp = Number.NEGATIVE_INFINITY,
  maxTimestamp = Number.POSITIVE_INFINITY,
): number[] {
  const options: number[] = [];
  let time = startOfDay(timestamp);
  // A day has 23 or 25 hours when the clocks change.
  while (isSameDay(time, timestamp) && time.getTime() <= maxTimestamp) {
    if (time.getTime() >= minTimestamp) options.push(time.getTime());
    time = addMinutes(time, STEP_MINUTES);
  }
  return options;
}

/** The option at or just before the timestamp; 0 when all are later. */
export function findNearestOption(options: readonly number[], timestamp: number): number {
  return Math.max(
    options.findLastIndex((option) => option <= timestamp),
    0,
  );
}
