/*
 * Reads one task's sub-tasks in order and keeps them current as the store changes. The selector
 * builds the first value with `readSubTasks` and afterwards updates it from the changed ids.
 * Position repairs travel with the group as `updates`, and the hook writes them back to the store.
 */
import { useEffect, useMemo } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useSyncContext } from '../../data/store/SyncContext';
import { type SyncStoreSelector, useSyncStoreSubscription } from '../../data/store/useSyncStoreSubscription';
import {
  getSubTasksGroup,
  type SubTasksGroup,
  updateSubTasksGroup,
} from '../../data/taskGroups/subTaskGroups';

/** Returns the task's sub-tasks in order, and repairs missing or duplicate positions in the store. */
export function useSyncSubTasks(parentTaskId: string): readonly TaskRecord[] {
  const { update } = useSyncContext();
  const { group, updates } = useSyncStoreSubscription(
    useMemo(() => createSubTasksSelector(parentTaskId), [parentTaskId]),
  );
  // The repair waits for an effect because rendering must not write to the store. Once a group
  // arrives without `updates`, nothing more is written.
  useEffect(() => {
    if (updates) update(updates);
  }, [update, updates]);
  return group;
}

/** Uses the store's indexes, so the cost doesn't grow with the total number of tasks. */
export function readSubTasks(store: SyncStoreSnapshot, parentGlobalTaskId: string): SubTasksGroup {
  const tasks = new Map<string, TaskRecord>();
  for (const index of [store.tasksUncheckedSubTasksIds, store.tasksCheckedSubTasksIds]) {
    for (const id of index.get(parentGlobalTaskId) ?? []) {
      const task = store.task.get(id);
      // An id in an index may have no task in the store, and is then skipped.
      if (task) tasks.set(id, task);
    }
  }
  return getSubTasksGroup({ parentGlobalTaskId, clientSyncCounter: store.clientSyncCounter, tasks });
}

function createSubTasksSelector(parentGlobalTaskId: string): SyncStoreSelector<SubTasksGroup> {
  return {
    getValue: (store) => readSubTasks(store, parentGlobalTaskId),
    getUpdatedValue(previous, { changes, store }) {
      const { group } = previous;
      const { task: tasks, clientSyncCounter } = store;
      const updatedTasksId = changes.task.keys();
      const next = updateSubTasksGroup({
        group,
        parentGlobalTaskId,
        clientSyncCounter,
        tasks,
        updatedTasksId,
      });
      // Returning `previous` for an unchanged group keeps the identity of its `updates` too, so
      // changes to unrelated tasks don't run the repair effect again.
      return next.group === group ? previous : next;
    },
  };
}
