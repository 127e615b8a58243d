import { useEffect, useState } from 'react';
import { SharedClock } from './SharedClock';

export const MINUTE_MS = 60_000;

const clock = new SharedClock();

/**
 * Returns the current time in epoch milliseconds and updates it every `interval` milliseconds. This is the
 * default clock: unlike with `useNow`, all components share one reading, so they agree on what is overdue.
 */
export function useNow2(interval = MINUTE_MS): number {
  const [now, setNow] = useState(() => clock.refresh());
  useEffect(() => clock.subscribe(interval, setNow), [interval]);
  // Another component may have refreshed the shared clock since the last render.
  if (now !== clock.now) setNow(clock.now);
  return clock.now;
}
