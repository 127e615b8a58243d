import { useCallback } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useSyncContext } from './SyncContext';

/**
 * Turns a pure update function into a callback that writes to the store. This is the default way to change
 * records; use `useStoreCreator` if the caller needs a result. `compute` receives the current store at call
 * time and returns undefined if there is nothing to write. It must have a stable identity.
 */
export function useStoreWriter<Request>(
  compute: (store: SyncStoreSnapshot, request: Request) => SyncUpdates | undefined,
): (request: Request) => void {
  const { read, update } = useSyncContext();
  return useCallback(
    (request) => {
      const updates = compute(read(), request);
      if (updates) update(updates);
    },
    [compute, read, update],
  );
}
