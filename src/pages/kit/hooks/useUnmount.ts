import { useEffect } from 'react';
import { useLatest } from './useLatest';

/** Runs the latest callback once, when the component goes. */
export function useUnmount(callback: () => void): void {
  const latest = useLatest(callback);
  useEffect(() => () => latest.current(), [latest]);
}
