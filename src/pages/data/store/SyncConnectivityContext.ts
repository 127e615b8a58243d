import { createContext, useContext } from 'react';

export interface ConnectivityState {
  /** The service's time of the newest data here, in epoch milliseconds. */
  lastUpdate: number;
  isSyncing: boolean;
  isOnline: boolean;
}

export interface SyncConnectivity {
  /** True until the first report. */
  getIsOnline(): boolean;
  getIsSyncing(): boolean;
  getLastUpdate(): number;
  /** Returns what ends the subscription. */
  onConnectivityChange(listener: (state: ConnectivityState) => void): () => void;
  /** Asks the service for news also when there is nothing to send. */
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
