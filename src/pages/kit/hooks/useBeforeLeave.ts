import { useEffect } from 'react';
import { useLatest } from './useLatest';

/**
 * Calls the callback on unmount and when the page is about to unload, so it may run more than once. Use this
 * instead of `useUnmount` for work that must also happen when the window closes.
 */
export function useBeforeLeave(callback: () => void): void {
  const latest = useLatest(callback);
  useEffect(() => {
    const run = () => latest.current();
    const controller = new AbortController();
    for (const type of ['beforeunload', 'pagehide']) addEventListener(type, run, controller);
    return () => {
      controller.abort();
      run();
    };
  }, [latest]);
}
