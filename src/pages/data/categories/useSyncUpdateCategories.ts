/*
 * Runs a batch of list edits against the store snapshot and returns the changed lists, tasks and
 * My Day entries as one update, so a deleted list and its archived tasks are written together.
 */
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { updateCategories } from './categoryUpdates';

function applyEdits(
  store: SyncStoreSnapshot,
  updates: readonly RecordEdit<'category'>[],
): SyncUpdates | undefined {
  const { categories, tasks, myDayEntry } = updateCategories({
    categories: store.category,
    tasks: store.task,
    myDayEntries: store.myDayEntry,
    tasksMyDayEntryIds: store.tasksMyDayEntryIds,
    clientSyncCounter: store.clientSyncCounter,
    updates,
  });
  // Tasks and entries change only when a list is deleted, so without a changed list there is
  // nothing to write.
  if (categories.size === 0) return undefined;
  return {
    category: [...categories.values()],
    task: [...tasks.values()],
    myDayEntry: [...myDayEntry.values()],
  };
}

/** Deleting a list also archives its tasks. */
export function useSyncUpdateCategories(): (updates: readonly RecordEdit<'category'>[]) => void {
  return useStoreWriter(applyEdits);
}
