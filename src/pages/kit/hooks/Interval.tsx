/*
 * Wraps a timer in a component, so a parent starts and stops it by rendering or removing the
 * element.
 */
import { useEffect } from 'react';
import { useLatest } from './useLatest';

interface IntervalProps {
  /** In milliseconds. */
  interval: number;
  onInterval: () => void;
}

/** Calls `onInterval` repeatedly while mounted. Renders nothing. */
export function Interval({ interval, onInterval }: IntervalProps) {
  const latest = useLatest(onInterval);
  useEffect(() => {
    // Reads the ref on each tick, so a new `onInterval` needs no restart.
    const timer = setInterval(() => latest.current(), interval);
    return () => clearInterval(timer);
  }, [interval, latest]);
  return null;
}
