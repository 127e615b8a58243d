import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createTask, type NewTask } from './createTask';

type Values = NewTask & { now?: number };

function create(store: SyncStoreSnapshot, values: Values) {
  const { task, updates } = createTask({ ...values, store });
  return [{ task }, updates] as const;
}

/** The returned function throws if the title or note is invalid or the list doesn't exist. */
export function useSyncCreateTask(): (values: Values) => { task: TaskRecord } {
  return useStoreCreator(create);
}
