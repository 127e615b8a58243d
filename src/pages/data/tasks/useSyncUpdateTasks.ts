import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreWriter } from '../store/useStoreWriter';
import type { RecordEdit } from '../updates/RecordEdit';
import type { SyncUpdates } from '../updates/SyncUpdates';
import { TaskChanges } from './TaskChanges';

function applyEdits(store: SyncStoreSnapshot, edits: readonly RecordEdit<'task'>[]): SyncUpdates | undefined {
  const changes = new TaskChanges(store);
  for (const edit of edits) changes.edit(edit);
  return changes.toUpdates();
}

/** To check a task that may repeat, use `updateTaskStatus` instead, which advances the series. */
export function useSyncUpdateTasks(): (updates: readonly RecordEdit<'task'>[]) => void {
  return useStoreWriter(applyEdits);
}
