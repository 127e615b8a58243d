import { type ReactNode, useInsertionEffect, useMemo } from 'react';
import { type PageSync, StoreClient } from './StoreClient';
import { SyncConnectivityProvider } from './SyncConnectivityProvider';
import { SyncContext } from './SyncContext';

interface SyncProviderProps {
  sync: PageSync;
  children?: ReactNode;
}

/** Gives the screens the records and the connection to the service. */
export function SyncProvider_({ sync, children }: SyncProviderProps) {
  const client = useMemo(() => new StoreClient(sync), [sync]);
  // Before the children's effects: nobody would hear of what those write.
  useInsertionEffect(() => client.start(), [client]);
  return (
    <SyncContext value={client}>
      <SyncConnectivityProvider sync={sync}>{children}</SyncConnectivityProvider>
    </SyncContext>
  );
}
