/*
 * Counts a task's attachments through a store subscription, so that a component needs only the
 * number and not the records.
 */
import { useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../store/useSyncStoreSubscription';

export function useSyncTaskAttachmentsCount(taskId: string): number {
  // Keeps the same selector between renders until the task changes.
  const selector = useMemo((): SyncStoreSelector<number> => {
    const count = ({ attachment, tasksAttachmentsIds }: SyncStoreSnapshot) => {
      let found = 0;
      // A deleted attachment stays in the store until the deletion has been synced.
      for (const id of tasksAttachmentsIds.get(taskId) ?? []) if (attachment.get(id)?.deleted !== 1) found++;
      return found;
    };
    return {
      getValue: count,
      // A change to any attachment, even another task's, leads to a recount. Otherwise the
      // previous number is reused.
      getUpdatedValue: (previous, { changes, store }) =>
        changes.attachment.size > 0 ? count(store) : previous,
    };
  }, [taskId]);
  return useSyncStoreSubscription(selector);
}
