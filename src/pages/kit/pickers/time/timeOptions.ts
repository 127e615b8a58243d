import { addMinutes, isSameDay, startOfDay } from 'date-fns';

const STEP_MINUTES = 15;

/** Returns the selectable times on the same day as `timestamp`. */
export function getTimeOptions(
  timestamp: number,
  minTimestamp = Number.NEGATIVE_INFINITY,
  maxTimestamp = Number.POSITIVE_INFINITY,
): number[] {
  const options: number[] = [];
  let time = startOfDay(timestamp);
  // A day has 23 or 25 hours when daylight saving time starts or ends.
  while (isSameDay(time, timestamp) && time.getTime() <= maxTimestamp) {
    if (time.getTime() >= minTimestamp) options.push(time.getTime());
    time = addMinutes(time, STEP_MINUTES);
  }
  return options;
}

/** Returns the index of the last option at or before `timestamp`, or 0 if all options are later. */
export function findNearestOption(options: readonly number[], timestamp: number): number {
  return Math.max(
    options.findLastIndex((option) => option <= timestamp),
    0,
  );
}
