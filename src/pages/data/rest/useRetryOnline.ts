import { useContext, useEffect } from 'react';
import { useStableCallback } from '../../kit/hooks/useStableCallback';
import { SyncConnectivityContext } from '../store/SyncConnectivityContext';

/** Calls `onRetry` when the service can be reached again. The component must be mounted only after a failure. */
export function useRetryOnline(onRetry: () => void): void {
  const connectivity = useContext(SyncConnectivityContext);
  const retry = useStableCallback(onRetry);
  useEffect(() => {
    if (!connectivity) return;
    let wasOnline = connectivity.getIsOnline();
    return connectivity.onConnectivityChange(({ isOnline }) => {
      if (isOnline && !wasOnline) retry();
      wasOnline = isOnline;
    });
  }, [connectivity, retry]);
}
