import { useEffect, useState } from 'react';
import type { DesktopSyncPrerender } from '../../../bridge/DesktopSyncPrerender';

/** Whether the signed-in user's records are here: from the first time on, until they sign out. */
export function useAppIsPostFirstSyncStartupLogin(
  { isLoggedIn }: { isLoggedIn: boolean },
  sync: Pick<DesktopSyncPrerender, 'isReady' | 'on'>,
): boolean {
  const [isSynced, setIsSynced] = useState(() => isLoggedIn && sync.isReady());
  if (isSynced && !isLoggedIn) setIsSynced(false);

  useEffect(() => {
    if (!isLoggedIn) return;
    if (sync.isReady()) setIsSynced(true);
    const release = sync.on('sync', () => {
      setIsSynced(true);
      release();
    });
    return release;
  }, [isLoggedIn, sync]);

  return isLoggedIn && isSynced;
}
