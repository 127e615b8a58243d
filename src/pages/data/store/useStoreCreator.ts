import { useCallback } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { useSyncContext } from './SyncContext';

/**
 * Like `useStoreWriter`, but also returns a result, such as the created record. `compute` returns the result
 * and the updates, and must have a stable identity.
 */
export function useStoreCreator<Request, Result>(
  compute: (store: SyncStoreSnapshot, request: Request) => readonly [Result, SyncUpdates | undefined],
): (request: Request) => Result {
  const { read, update } = useSyncContext();
  return useCallback(
    (request) => {
      const [result, updates] = compute(read(), request);
      if (updates) update(updates);
      return result;
    },
    [compute, read, update],
  );
}
