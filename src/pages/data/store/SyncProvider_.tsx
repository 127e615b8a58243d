import { type ReactNode, useInsertionEffect, useMemo } from 'react';
import { AttachmentsProvider } from '../uploads/AttachmentsProvider';
import { type PageSync, StoreClient } from './StoreClient';
import { SyncConnectivityProvider } from './SyncConnectivityProvider';
import { SyncContext } from './SyncContext';

interface SyncProviderProps {
  sync: PageSync;
  children?: ReactNode;
}

/** Gives the screens the records, the connection to the service and the upload of files. */
export function SyncProvider_({ sync, children }: SyncProviderProps) {
  const client = useMemo(() => new StoreClient(sync), [sync]);
  // Before the children's effects: nobody would hear of what those write.
  useInsertionEffect(() => client.start(), [client]);
  return (
    <SyncContext value={client}>
      <AttachmentsProvider>
        <SyncConnectivityProvider sync={sync}>{children}</SyncConnectivityProvider>
      </AttachmentsProvider>
    </SyncContext>
  );
}
