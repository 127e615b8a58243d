import { useEffect, useRef, useState } from 'react';

export const USE_NOW_DEFAULT_INTERVAL = 60_000;

export interface UseNowOptions {
  /** The time at which the clock starts, in epoch milliseconds. It then advances in real time. */
  initialNow?: number | undefined;
  /** Milliseconds between updates. Changes after the first render are ignored. */
  interval?: number | undefined;
}

function getOffset(initialNow: number): number {
  if (!Number.isInteger(initialNow) || initialNow <= 0) {
    throw new Error(
      `useNow(): \`initialNow\` should be an unsigned interger above \`0\`, but received: \`${initialNow}\``,
    );
  }
  return Date.now() - initialNow;
}

/**
 * Returns the current time in epoch milliseconds from a timer private to the component. Prefer `useNow2`; use
 * this hook only when the clock must start at a given time (`initialNow`).
 */
export function useNow({ initialNow, interval = USE_NOW_DEFAULT_INTERVAL }: UseNowOptions = {}): number {
  const offset = useRef(0);
  if (offset.current === 0 && initialNow !== undefined) offset.current = getOffset(initialNow);

  const [now, setNow] = useState(() => Date.now() - offset.current);
  const [firstInterval] = useState(interval);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now() - offset.current), firstInterval);
    return () => clearInterval(timer);
  }, [firstInterval]);
  return now;
}
