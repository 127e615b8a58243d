import { useEffect } from 'react';
import { useLatest } from './useLatest';

/**
 * Calls the callback when the application quits or the session ends, possibly more than once. Unlike `useBeforeLeave`,
 * it doesn't run on unmount. If the callback returns a promise, the application waits for it for a few seconds.
 */
export function usePageHide(callback: () => unknown): void {
  const latest = useLatest(callback);
  useEffect(() => {
    const run = (event: PageTransitionEvent & { waitUntil?: (work: unknown) => void }) => {
      const work = latest.current();
      // The application adds this method when it quits, but not when a page is only reloaded.
      event.waitUntil?.(work);
    };
    addEventListener('pagehide', run);
    return () => removeEventListener('pagehide', run);
  }, [latest]);
}
