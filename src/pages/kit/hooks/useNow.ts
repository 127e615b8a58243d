import { useEffect, useRef, useState } from 'react';

export const USE_NOW_DEFAULT_INTERVAL = 60_000;

export interface UseNowOptions {
  /** Lets the clock start at this time, in milliseconds, and run on from there. */
  initialNow?: number | undefined;
  /** In milliseconds; read once. */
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

/** The current time in milliseconds, of a clock of its own. */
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
