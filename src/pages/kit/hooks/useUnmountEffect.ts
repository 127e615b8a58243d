import { useEffect, useRef } from 'react';

/**
 * Like `useUnmount`, but stores the latest callback in a passive effect instead of a layout effect. Both run
 * the callback at the same moment, so prefer `useUnmount`.
 */
export function useUnmountEffect(callback: () => void): void {
  const latest = useRef(callback);
  useEffect(() => {
    latest.current = callback;
  });
  useEffect(() => () => latest.current(), []);
}
