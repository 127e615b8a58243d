/*
 * Turns an edit of one task's labels into a store update. The hook hands `compute` to the store
 * writer, and `compute` looks up the task in the snapshot and leaves the merging to
 * `updateTaskLabels`.
 */
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import type { LabelEdit } from '../../data/labels/labelUpdates';
import { updateTaskLabels } from '../../data/labels/taskLabelUpdates';
import { useStoreWriter } from '../../data/store/useStoreWriter';

interface TaskLabelsEdit {
  taskId: string;
  taskLabels: readonly string[];
  labelsUpdates: readonly LabelEdit[];
}

function compute(store: SyncStoreSnapshot, { taskId, taskLabels, labelsUpdates }: TaskLabelsEdit) {
  const { label: labels, clientSyncCounter } = store;
  // The task may be missing from the snapshot; the result is then undefined and no update is
  // computed.
  const task = store.task.get(taskId);
  return (
    task && updateTaskLabels({ taskLabelsIds: taskLabels, labelsUpdates, clientSyncCounter, labels, task })
  );
}

/** Writes the edited labels and the task's label IDs in a single store update. */
export function useSyncUpdateTaskLabels(): (edit: TaskLabelsEdit) => void {
  return useStoreWriter(compute);
}
