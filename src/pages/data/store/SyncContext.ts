import { createContext, useContext } from 'react';
import type { StoreClient } from './StoreClient';

export const SyncContext = createContext<StoreClient | null>(null);

/** What reads and changes the records. It stays the same, so it never makes a component draw again. */
export function useSyncContext(): StoreClient {
  const client = useContext(SyncContext);
  if (!client) throw new Error('useSyncContext(): there is no SyncProvider_ above this component');
  return client;
}
