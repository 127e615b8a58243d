import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { createTask, type NewTask } from './createTask';

type Values = NewTask & { now?: number };

function create(store: SyncStoreSnapshot, values: Values) {
  const categoryId = store.category.has(values.categoryId ?? '') ? values.categoryId : undefined;
  const { task, updates } = createTask({ ...values, categoryId, store });
  return [{ task }, updates] as const;
}

/**
 * The returned function throws if the title or note is invalid. If another device has deleted the list while the user was
 * typing, the task goes to the default list.
 */
export function useSyncCreateTask(): (values: Values) => { task: TaskRecord } {
  return useStoreCreator(create);
}
