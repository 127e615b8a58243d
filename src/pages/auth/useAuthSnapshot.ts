import { useCallback, useSyncExternalStore } from 'react';
import type { AuthEvent, DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { useAuthService } from './useAuthService';

/** Follows something that the session answers; the same answer back means nothing to redraw. */
export function useAuthSnapshot<T>(events: readonly AuthEvent[], read: (auth: DesktopAuthPrerender) => T): T {
  const auth = useAuthService();
  const subscribe = useCallback(
    (listener: () => void) => {
      const releases = events.map((event) => auth.subscribe(event, listener));
      return () => {
        for (const release of releases) release();
      };
    },
    [auth, events],
  );
  return useSyncExternalStore(subscribe, () => read(auth));
}
