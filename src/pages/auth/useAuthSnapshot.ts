import { useCallback, useSyncExternalStore } from 'react';
import type { AuthEvent, DesktopAuthPrerender } from '../../bridge/DesktopAuthPrerender';
import { useAuthService } from './useAuthService';

/**
 * Subscribes to a value of the session. `read` runs after each of the events and on every render, and must
 * return the same reference while the value is unchanged.
 */
export function useAuthSnapshot<T>(events: readonly AuthEvent[], read: (auth: DesktopAuthPrerender) => T): T {
  const auth = useAuthService();
  const subscribe = useCallback(
    (listener: () => void) => {
      const unsubscribers = events.map((event) => auth.subscribe(event, listener));
      return () => {
        for (const unsubscribe of unsubscribers) unsubscribe();
      };
    },
    [auth, events],
  );
  return useSyncExternalStore(subscribe, () => read(auth));
}
