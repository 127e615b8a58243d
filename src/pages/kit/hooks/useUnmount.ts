import { useEffect } from 'react';
import { useLatest } from './useLatest';

/**
 * Runs the latest callback on unmount. This is the default unmount hook. Use `useBeforeLeave` if the callback
 * must also run when the window closes.
 */
export function useUnmount(callback: () => void): void {
  const latest = useLatest(callback);
  useEffect(() => () => latest.current(), [latest]);
}
