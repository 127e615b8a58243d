import type { CategoryRecord } from '../../model/records/CategoryRecord';
import type { TaskRecord } from '../../model/records/TaskRecord';
import type { ProcessedSyncResponse } from '../../model/store/merge/ProcessedSyncResponse';
import type { SyncStore } from '../../model/store/SyncStore';

/**
 * Call before committing a response. Moves new tasks whose list was deleted on another device to the default
 * list, together with their sub-tasks, so that they are not lost. Returns the IDs of the moved tasks.
 */
export function moveNewTasks(store: SyncStore, processed: ProcessedSyncResponse): string[] {
  const categories = getCategoriesAfter(store, processed);
  const defaultCategory = [...categories.values()].find(({ isDefault }) => isDefault === true);
  if (!defaultCategory) return [];
  const movedIds: string[] = [];
  for (const id of store.getAllDirtyIdsOf('task')) {
    const task = store.task.get(id);
    const isNew = task && !task.lastUpdateDate && !processed.updates.task.has(id);
    if (!isNew || task.parentGlobalTaskId !== null || categories.has(task.categoryId)) continue;
    for (const moving of [task, ...getSubTasks(store, id)]) {
      store.set('task', {
        ...moving,
        dirty: 1,
        categoryId: defaultCategory.id,
        categoryIdSyncCounter: store.clientSyncCounter,
      });
      movedIds.push(moving.id);
    }
  }
  return movedIds;
}

function getCategoriesAfter(
  store: SyncStore,
  { deletions, updates }: ProcessedSyncResponse,
): ReadonlyMap<string, CategoryRecord> {
  const remaining = [...store.category].filter(([id]) => !deletions.category.has(id));
  return new Map([...remaining, ...updates.category]);
}

function getSubTasks(store: SyncStore, parentId: string): TaskRecord[] {
  const ids = [
    ...(store.tasksUncheckedSubTasksIds.get(parentId) ?? []),
    ...(store.tasksCheckedSubTasksIds.get(parentId) ?? []),
  ];
  return ids.flatMap((id) => store.task.get(id) ?? []);
}
