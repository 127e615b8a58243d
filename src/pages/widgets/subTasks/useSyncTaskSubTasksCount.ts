/*
 * Subscribes a component to the numbers of unchecked and checked sub-tasks of one task, which are
 * the sizes of two ID sets in the store snapshot.
 */
import { useMemo } from 'react';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../../data/store/useSyncStoreSubscription';

interface SubTasksCount {
  readonly unchecked: number;
  readonly checked: number;
}

export function useSyncTaskSubTasksCount(taskId: string): SubTasksCount {
  // The selector is rebuilt only when the task ID changes, so re-renders keep the same one.
  return useSyncStoreSubscription(useMemo(() => createCountSelector(taskId), [taskId]));
}

function createCountSelector(taskId: string): SyncStoreSelector<SubTasksCount> {
  const getValue = (store: SyncStoreSnapshot): SubTasksCount => ({
    unchecked: store.tasksUncheckedSubTasksIds.get(taskId)?.size ?? 0,
    checked: store.tasksCheckedSubTasksIds.get(taskId)?.size ?? 0,
  });
  return {
    getValue,
    getUpdatedValue(previous, { changes, store }) {
      if (changes.task.size === 0) return previous;
      const next = getValue(store);
      // Equal counts return the previous object, so edits to unrelated tasks do not produce a new
      // value.
      return next.unchecked === previous.unchecked && next.checked === previous.checked ? previous : next;
    },
  };
}
