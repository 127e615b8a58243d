import { useEffect } from 'react';
import { useLatest } from './useLatest';

/** Calls back when the component goes or the whole page is about to, perhaps more than once. */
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
