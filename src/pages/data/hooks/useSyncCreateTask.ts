import { useCallback } from 'react';
import type { TaskRecord } from '../../../model/records/TaskRecord';
import { useSyncContext } from '../store/SyncContext';
import { createTask, type NewTask } from '../updates/createTask';

/** Makes a task and gives it back. It throws for a title, note or list that can't be. */
export function useSyncCreateTask(): (values: NewTask & { now?: number }) => { task: TaskRecord } {
  const { read, update } = useSyncContext();
  return useCallback(
    (values) => {
      const { task, updates } = createTask({ ...values, store: read() });
      update(updates);
      return { task };
    },
    [read, update],
  );
}
