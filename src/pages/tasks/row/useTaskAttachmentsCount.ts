/*
 * Reads how many attachment IDs the store holds for a task; a task without an entry counts as 0.
 */
import { useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useSyncStoreSubscription } from '../../data/hooks/useSyncStoreSubscription';

export function useTaskAttachmentsCount(taskId: string): number {
  // The selector stays the same object until `taskId` changes.
  const selector = useMemo(() => {
    const getValue = (store: SyncStoreSnapshot) => store.tasksAttachmentsIds.get(taskId)?.size ?? 0;
    return {
      getValue,
      getUpdatedValue: (_: number, { store }: { store: SyncStoreSnapshot }) => getValue(store),
    };
  }, [taskId]);
  return useSyncStoreSubscription(selector);
}
