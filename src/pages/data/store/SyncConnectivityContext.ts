import { createContext, useContext } from 'react';

export interface ConnectivityState {
  /** The service's timestamp of the newest synced data, in epoch milliseconds. */
  lastUpdate: number;
  isSyncing: boolean;
  isOnline: boolean;
}

export interface SyncConnectivity {
  /** Returns true until the first connectivity event arrives. */
  getIsOnline(): boolean;
  getIsSyncing(): boolean;
  getLastUpdate(): number;
  onConnectivityChange(listener: (state: ConnectivityState) => void): () => void;
  /** Starts a sync even if there are no local changes to send. */
  forceSync(): void;
}

export const SyncConnectivityContext = createContext<SyncConnectivity | null>(null);

export function useSyncConnectivityContext(): SyncConnectivity {
  const connectivity = useContext(SyncConnectivityContext);
  if (!connectivity) {
    throw new Error('useSyncConnectivityContext(): there is no SyncProvider_ above this component');
  }
  return connectivity;
}
