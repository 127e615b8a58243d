import { sumBy } from 'es-toolkit';
import type { TimeTracker } from './timeTrackerRequests';

/**
 * Returns the total of some entries. Each entry counts in whole seconds, as it is listed, so that the total is the sum
 * of the lines above it. A running tracker counts until `now`, or not at all.
 */
export function getTrackedSeconds(trackers: readonly TimeTracker[], now?: number): number {
  return sumBy(trackers, ({ startTime, stopTime }) =>
    Math.max(0, Math.floor(((stopTime ?? now ?? startTime) - startTime) / 1000)),
  );
}
