import { type ReactNode, useInsertionEffect, useMemo } from 'react';
import { AttachmentsProvider } from '../uploads/AttachmentsProvider';
import { type PageSync, StoreClient } from './StoreClient';
import { SyncConnectivityProvider } from './SyncConnectivityProvider';
import { SyncContext } from './SyncContext';

interface SyncProviderProps {
  sync: PageSync;
  children?: ReactNode;
}

/** Provides the store client, the connectivity status and file uploads. */
export function SyncProvider_({ sync, children }: SyncProviderProps) {
  const client = useMemo(() => new StoreClient(sync), [sync]);
  // An insertion effect runs before the children's effects, so that writes in those effects are not missed.
  useInsertionEffect(() => client.start(), [client]);
  return (
    <SyncContext value={client}>
      <AttachmentsProvider>
        <SyncConnectivityProvider sync={sync}>{children}</SyncConnectivityProvider>
      </AttachmentsProvider>
    </SyncContext>
  );
}
