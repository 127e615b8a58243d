/*
 * Combines the login flag with the readiness of `sync`: the state starts from `isReady()`, the
 * first `sync` event completes it, and a sign-out resets it during rendering.
 */
import { useEffect, useState } from 'react';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';

/** Becomes true once the signed-in user's records are loaded, and stays true until sign-out. */
export function useAppIsPostFirstSyncStartupLogin(
  { isLoggedIn }: { isLoggedIn: boolean },
  sync: Pick<DesktopSyncPrerender, 'isReady' | 'on'>,
): boolean {
  const [isSynced, setIsSynced] = useState(() => isLoggedIn && sync.isReady());
  if (isSynced && !isLoggedIn) setIsSynced(false);

  useEffect(() => {
    if (!isLoggedIn) return;
    // The records can become ready after the first render but before this effect subscribes, and
    // that event would be missed.
    if (sync.isReady()) setIsSynced(true);
    const release = sync.on('sync', () => {
      setIsSynced(true);
      release();
    });
    return release;
  }, [isLoggedIn, sync]);

  return isLoggedIn && isSynced;
}
