import { useEffect } from 'react';
import { useLatest } from './useLatest';

/**
 * Calls the callback when the application quits or the session ends, possibly more than once. Unlike `useBeforeLeave`,
 * it doesn't run on unmount.
 */
export function usePageHide(callback: () => void): void {
  const latest = useLatest(callback);
  useEffect(() => {
    const run = () => latest.current();
    addEventListener('pagehide', run);
    return () => removeEventListener('pagehide', run);
  }, [latest]);
}
