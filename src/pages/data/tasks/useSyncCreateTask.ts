import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createTask, type NewTask } from './createTask';

type Values = NewTask & { now?: number };

function create(store: SyncStoreSnapshot, values: Values) {
  const { task, updates } = createTask({ ...values, store });
  return [{ task }, updates] as const;
}

/** Makes a task and gives it back. It throws for a title, note or list that can't be. */
export function useSyncCreateTask(): (values: Values) => { task: TaskRecord } {
  return useStoreCreator(create);
}
