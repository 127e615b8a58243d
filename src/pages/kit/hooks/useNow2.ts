import { useEffect, useState } from 'react';
import { SharedClock } from './SharedClock';

export const MINUTE_MS = 60_000;

const clock = new SharedClock();

/** The current time in milliseconds: the same for all who ask, and taken anew every `interval` milliseconds. */
export function useNow2(interval = MINUTE_MS): number {
  const [now, setNow] = useState(() => clock.refresh());
  useEffect(() => clock.subscribe(interval, setNow), [interval]);
  // Somebody else may have taken a newer time since.
  if (now !== clock.now) setNow(clock.now);
  return clock.now;
}
