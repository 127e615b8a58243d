import type { SyncStoreSnapshot } from '../../../model/store/SyncStoreSnapshot';
import { useStoreCreator } from '../store/useStoreCreator';
import type { TaskGroupsView } from '../taskGroups/createAnyTaskGroupsGrouper';
import { clearCompletedTasks } from './clearCompletedTasks';

function clear(store: SyncStoreSnapshot, view: TaskGroupsView) {
  const updates = clearCompletedTasks({ ...view, store });
  return [{ updatesCount: updates?.task.length ?? 0 }, updates] as const;
}

/** Gives a function that archives the checked tasks of a view and tells how many they were. */
export function useSyncClearCompletedTasks(): (view: TaskGroupsView) => { updatesCount: number } {
  return useStoreCreator(clear);
}
