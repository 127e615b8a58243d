import type { TaskRecord } from '../../../model/records/TaskRecord';
import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import { fitTitle } from '../updates/fitTitle';
import { createTask, type NewTask } from './createTask';

type Values = NewTask & { now?: number };

function create(store: SyncStoreSnapshot, values: Values) {
  const category = store.category.get(values.categoryId ?? '');
  // A deleted list stays in the store until the service knows of it.
  const categoryId = category?.isDeleted === 1 ? undefined : category?.id;
  const { task, updates } = createTask({
    ...values,
    ...fitTitle(values.title, values.note),
    categoryId,
    store,
  });
  return [{ task }, updates] as const;
}

/**
 * The returned function throws if the title is blank. If the list was deleted elsewhere while the user was typing, the
 * task goes to the default list.
 */
export function useSyncCreateTask(): (values: Values) => { task: TaskRecord } {
  return useStoreCreator(create);
}
