import { createContext, useContext } from 'react';
import type { StoreClient } from './StoreClient';

export const SyncContext = createContext<StoreClient | null>(null);

/** Returns the store client. It never changes, so this hook does not re-render when records change. */
export function useSyncContext(): StoreClient {
  const client = useContext(SyncContext);
  if (!client) throw new Error('useSyncContext(): there is no SyncProvider_ above this component');
  return client;
}
