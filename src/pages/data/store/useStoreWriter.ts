import { useCallback } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useSyncContext } from './SyncContext';

/**
 * Makes a function that changes the records as they are when it is called, not as they were last drawn.
 * `compute` must stay the same. It gives nothing when there is nothing to write.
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
