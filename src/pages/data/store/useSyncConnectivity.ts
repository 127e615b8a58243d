/*
 * Combines three separate connectivity getters into one snapshot that React can subscribe to, and
 * passes `forceSync` through beside it.
 */
import { useCallback, useRef, useSyncExternalStore } from 'react';
import { areObjectsShallowEqual } from '../../../base/areObjectsShallowEqual';
import {
  type ConnectivityState,
  type SyncConnectivity,
  useSyncConnectivityContext,
} from './SyncConnectivityContext';

/** Returns whether the service is reachable, whether a sync is running, and the newest data's timestamp. */
export function useSyncConnectivity(): ConnectivityState & Pick<SyncConnectivity, 'forceSync'> {
  const connectivity = useSyncConnectivityContext();
  const last = useRef<ConnectivityState | null>(null);
  const getState = useCallback(() => {
    const state = {
      isOnline: connectivity.getIsOnline(),
      isSyncing: connectivity.getIsSyncing(),
      lastUpdate: connectivity.getLastUpdate(),
    };
    // `useSyncExternalStore` compares snapshots by reference, and `getState` builds a new object
    // on each call. Returning the earlier object while its fields are equal prevents endless
    // re-rendering.
    if (!last.current || !areObjectsShallowEqual(last.current, state)) last.current = state;
    return last.current;
  }, [connectivity]);
  const state = useSyncExternalStore(connectivity.onConnectivityChange, getState);
  return { ...state, forceSync: connectivity.forceSync };
}
